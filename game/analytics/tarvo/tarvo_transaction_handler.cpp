#include "game/analytics/tarvo/tarvo_transaction_handler.h"
#include "game/analytics/tarvo/tarvo_controller.h"
#include "game/app/transactions/transaction_components.h"
#include "game/collection/crafting/blueprint_rewards.h"
#include "game/collection/inventory/item_rewards.h"
#include "game/collection/masteries/mastery_rewards.h"
#include "game/economy/store/store_balance.h"
#include "game/progression/season/season_controller.h"
#include "game/rewards/crates/crate_reward.h"
#include "game/rewards/generator/product_reward.h"

namespace Korvastel::KX::Analytics::Tarvo::Components {

using namespace Economy;
using namespace Rewards;

namespace {

template<class Handler, class T> class ResourceChangesHandlerProxy final : public Object, public virtual Handler {
public:
    using Action = std::function<void(const T& item, DefaultTarvoEvent& event)>;
    explicit ResourceChangesHandlerProxy(Action action) : _action(std::move(action)) {}
    void Apply(Object& item, DefaultTarvoEvent& event) override { _action(dynamic_cast<T&>(item), event); }
private:
    Action _action;
};
template<class T, class Handler>
void Add(Extended::TypedProxyStorage<Handler>& handlers, typename ResourceChangesHandlerProxy<Handler, T>::Action action) {
    handlers.template Add<T>(Make<ResourceChangesHandlerProxy<Handler, T>>(std::move(action)));
}

std::string NameOf(const DB::IDBItem* item) { return item ? item->name() : std::string(); }

void CountPaidCurrency(const CurrencyPrice& price, DefaultTarvoEvent& event) {
    event.AddResource(NameOf(price.currencyInfo), -static_cast<float>(price.amount));
}
void CountCurrency(const CurrencyRewardItem& reward, DefaultTarvoEvent& event) {
    event.AddResource(NameOf(reward.currencyInfo), static_cast<float>(reward.amount));
}
void CountThing(const InventoryItemRewardItem& reward, DefaultTarvoEvent& event) {
    if (!reward.item) return;
    std::string rarity = NameOf(reward.item->rarityInfo());
    event.AddResource(Format("{0}_{1}_Item", NameOf(reward.item->slotInfo()), rarity), 1);
    event.AddResource(Format("{0}_Item", rarity), 1);
}

} // namespace

TarvoTransactionHandler::TarvoTransactionHandler(TarvoController& controller) : _controller(&controller) {
    Add<CurrencyPrice>(_prices, &CountPaidCurrency);
    Add<KeyPrice>(_prices, &CountPaidCurrency);
    Add<FreePrice>(_prices, [](auto&, auto& event) { event.AddResource("Free", -1); });
    Add<IapPrice>(_prices, [](auto& price, auto& event) {
        event.AddResource(price.productId, -1);
        auto product = Store::StoreUtils::FindProductBalance(price.productId);
        event.AddResource("USD", product ? -product->usdPrice() : 0);
    });
    Add<AdsPrice>(_prices, [](auto&, auto& event) { event.AddResource("Ads", -1); });

    Add<CurrencyRewardItem>(_rewards, &CountCurrency);
    Add<WeaponBlueprintRewardItem>(_rewards, &CountCurrency);
    Add<MasteryRewardItem>(_rewards, [](auto& reward, auto& event) {
        event.AddResource(NameOf(reward.masteryInfo), static_cast<float>(reward.amount));
    });
    Add<CharacterUnlockRewardItem>(_rewards, [](auto& reward, auto& event) {
        event.AddResource(reward.characterId, 1);
        event.AddResource(Format("{0}_Unlock", reward.characterId), 1);
    });
    Add<BattlePassRewardItem>(_rewards, [](auto&, auto& event) {
        auto* controller = AppComponentRegistry::Get<BattlePass::BattlePassController>();
        event.AddResource(Format("BattlePass_Season{0:D3}", controller && controller->season() ? controller->season()->season() : 0), 1);
    });
    Add<ProductRewardItem>(_rewards, [](auto& reward, auto& event) { event.AddResource(reward.productId, 1); });
    Add<WeaponRewardItem>(_rewards, &CountThing);
    Add<VirtualItemRewardItem>(_rewards, &CountThing);
    Add<CustomWeaponRewardItem>(_rewards, &CountThing);
    Add<CrateRewardItem>(_rewards, [](auto& reward, auto& event) { event.AddResource("Crate", static_cast<float>(reward.amount)); });
}

void TarvoTransactionHandler::HandleTransaction(Transactions::AppTransaction& transaction) {
    DefaultTarvoEvent event(transaction.context, {transaction.contextItem});
    FillTransaction(event, transaction);
    if (_controller) _controller->SendEvent(event);
}

void TarvoTransactionHandler::FillTransaction(DefaultTarvoEvent& event, Transactions::AppTransaction& transaction) {
    auto* changes = transaction.componentStorage.Get<Transactions::AppTransactionResourceChanges>();
    if (!changes) return;
    for (auto& price : changes->prices)
        if (auto* handler = _prices.GetFor(*price)) handler->Apply(*price, event);
    for (auto& reward : changes->rewardItems)
        if (auto* handler = _rewards.GetFor(*reward)) handler->Apply(*reward, event);
    for (auto& [name, delta] : changes->customResources) event.AddResource(name, delta);
}

} // namespace Korvastel::KX::Analytics::Tarvo::Components
