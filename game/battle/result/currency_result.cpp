#include "game/battle/result/currency_result.h"
#include "game/app/transactions/transaction_components.h"
#include "game/battle/result/result_counters.h"
#include "game/rewards/generator/currency_reward.h"
#include "game/rewards/items/reward_controller.h"

namespace Korvastel::KX::Battle {

using Result::BattleCollectedCurrencyComponent;
using Result::CollectedCurrencyResult;

template<class F> static void ForEachCurrency(BattleSessionResult& result, F&& change) {
    auto* collected = result.componentStorage.Get<BattleCollectedCurrencyComponent>();
    if (!collected) return;
    for (auto& currency : collected->collectedCurrencies) {
        change(*currency);
        currency->MarkAsChanged();
    }
}
static void Scale(CollectedCurrencyResult& currency, float percent) {
    currency.appliedAmount = CeilToInt(static_cast<float>(currency.appliedAmount) * percent);
}

void BattleResultCurrencyHandler::HandleResult(BattleSessionResult& result) {
    ForEachCurrency(result, [&](CollectedCurrencyResult& currency) {
        currency.appliedAmount = currency.amount;
        Scale(currency, collectPercent);
    });
}
void BattleResultCurrencyHandler::HandleResultClaim(BattleSessionResult& result, Result::BattleResultClaimOption& claimOption) {
    ForEachCurrency(result, [&](CollectedCurrencyResult& currency) { Scale(currency, claimOption.percent); });
}
void BattleResultCurrencyHandler::HandleResult(BattleSessionResult& result, Transactions::AppTransaction& transaction) {
    auto* collected = result.componentStorage.Get<BattleCollectedCurrencyComponent>();
    auto* rewards = AppComponents::AppComponentRegistry::Get<Rewards::RewardController>();
    if (!collected || !rewards) return;
    for (auto& currency : collected->collectedCurrencies) {
        if (currency->appliedAmount <= 0) continue;
        auto reward = Make<Rewards::CurrencyRewardItem>(currency->currencyInfo, currency->appliedAmount);
        rewards->ClaimReward(*reward, transaction);
        Transactions::AppTransactionUtils::AddRewardSource(transaction, std::vector{reward});
    }
}

} // namespace Korvastel::KX::Battle
