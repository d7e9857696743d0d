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
void BattleResultCurrencyHandler::HandleResultClaim(BattleSessionResult& result, Result::BattleResultClaimOption& claimOption,
                                                    Transactions::AppTransaction& transaction) {
    ForEachCurrency(result, [&](CollectedCurrencyResult& currency) { Scale(currency, claimOption.percent); });
    HandleResult(result, transaction);
}
void BattleResultCurrencyHandler::HandleResult(BattleSessionResult& result, Transactions::AppTransaction& transaction) {
    auto* collected = result.componentStorage.Get<BattleCollectedCurrencyComponent>();
    auto* rewards = AppComponents::AppComponentRegistry::Get<Rewards::RewardController>();
    if (!collected || !rewards) return;
    for (auto& currency : collected->collectedCurrencies) {
        int32_t missing = currency->appliedAmount - currency->grantedAmount;
        if (missing <= 0) continue;
        currency->grantedAmount = currency->appliedAmount;
        auto reward = Make<Rewards::CurrencyRewardItem>(currency->currencyInfo, missing);
        rewards->ClaimReward(*reward, transaction);
        Transactions::AppTransactionUtils::AddRewardSource(transaction, std::vector{reward});
    }
}

} // namespace Korvastel::KX::Battle
