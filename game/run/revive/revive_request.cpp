#include "game/run/revive/revive_request.h"
#include "framework/content/components/app_component_registry.h"
#include "game/app/transactions/transaction_components.h"

namespace Korvastel::KX::Battle {

using Economy::PriceSpendResult;
using Transactions::AppTransactionUtils;

void ReviveRequest::UpdateTime(float deltaTime) {
    if (pause) return;
    timeLeft -= deltaTime;
    if (timeLeft <= 0) SetResult(false);
    MarkAsChanged();
}

void ReviveRequest::SetResult(bool result) {
    if (!std::exchange(_isAnswered, true)) callback(result);
}

void ReviveRequest::Purchase(const RevivePurchaseItem& purchaseItem) {
    if (_isAnswered) return;
    if (pause) return Log::Warning("Already busy");
    pause = true;
    auto price = purchaseItem.price;
    auto* prices = AppComponents::AppComponentRegistry::Get<Economy::IPriceController>();
    if (!prices || !prices->CanAfford(price.get())) return ResolvePriceLack(price);
    auto transaction = Transactions::AppTransaction::Create("BattleRevive", purchaseItem.id, true);
    prices->Spend(price.get(), *transaction,
                  [request = Share(), this, price, transaction](PriceSpendResult result) { HandleSpend(result, price, *transaction); });
}

// The player lives again before the payment is saved. One who didn't pay may try again.
void ReviveRequest::HandleSpend(PriceSpendResult result, const std::shared_ptr<Economy::IPrice>& price,
                                Transactions::AppTransaction& transaction) {
    pause = false;
    if (result != PriceSpendResult::Success) return;
    AppTransactionUtils::AddPriceSource(transaction, CastShared<Object>(price));
    AppTransactionUtils::AddResourceChange(transaction, "Revive_Purchase", 1);
    Accept();
    transaction.Complete();
}

void ReviveRequest::ResolvePriceLack(const std::shared_ptr<Economy::IPrice>& price) {
    if (priceResolver) priceResolver->Resolve(price, {this, &ReviveRequest::Resume});
    else Resume();
}

} // namespace Korvastel::KX::Battle
