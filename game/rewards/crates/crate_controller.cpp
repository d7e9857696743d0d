#include "game/rewards/crates/crate_controller.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/app/action_queue/action_queue.h"
#include "game/economy/prices/price_controller.h"
#include "game/rewards/items/rare_reward.h"
#include "game/rewards/items/reward_controller.h"

namespace Korvastel::KX::Crates {

using Forms::GUIFormManagerUtils::SimpleClose;
using Forms::IGUIFormInfo;

static int32_t RarityIndex(const std::shared_ptr<Rewards::IRewardItem>& item) {
    auto* rare = Cast<Rewards::IRareRewardItem>(item.get());
    return rare ? rare->rarityIndex() : 0;
}
DB::IDBItem* CrateResult::bestRarity() const {
    Rewards::IRareRewardItem* best = nullptr;
    for (auto& item : rewardItems)
        if (auto* rare = Cast<Rewards::IRareRewardItem>(item.get()); rare && (!best || rare->rarityIndex() > best->rarityIndex())) best = rare;
    return best ? best->rarity() : nullptr;
}

static void Open(const DB::DBItemReference& reference, const Forms::GUIFormArgs& arguments, const Callback<>& callback) {
    auto* form = DBItemReferenceUtils::Get<IGUIFormInfo>(reference);
    if (!form) return callback(); // the player gets it all the same
    ActionQueue::ActionQueueStepUtils::ShowStepForm(*form, arguments, callback);
}

void CrateController::OpenCrate(const std::shared_ptr<CrateResult>& crate, const Callback<>& callback) {
    auto arguments = Forms::GUIFormArgArray::Create();
    arguments->Add("item", ToValue(crate->crateReceipt));
    arguments->Add("result", ToValue(crate));
    Open(crateFormReference, arguments, callback);
}
void CrateController::ShowRewards(const std::shared_ptr<CrateResult>& crate, const Callback<>& callback) {
    auto* rewards = AppComponentRegistry::Get<Rewards::RewardController>();
    if (!rewards) return callback();
    rewards->ShowRewards(crate->rewardItems, callback, {crateRewardFormReference.get(), ToValue(crate)});
}
void CrateController::OpenCrateResult(const std::shared_ptr<CrateResult>& crate, const Callback<>& callback) {
    if (crate->crateIndex <= 1) _found.clear();
    if (!crate->isLast()) {
        _found.insert(_found.end(), crate->rewardItems.begin(), crate->rewardItems.end());
        return callback();
    }
    auto& items = crate->rewardItems;
    items.insert(items.begin(), _found.begin(), _found.end());
    _found.clear();
    std::stable_sort(items.begin(), items.end(), [](auto& a, auto& b) { return RarityIndex(a) > RarityIndex(b); });
    if (items.size() > 2) std::swap(items[0], items[1]); // the best one stands in the middle of the first three
    auto arguments = Forms::GUIFormArgArray::Create();
    arguments->Add("item", ToValue(crate));
    Open(crateResultFormReference, arguments, callback);
}
void CrateController::Close() {
    for (auto* reference : {&crateFormReference, &crateResultFormReference})
        if (auto* form = DBItemReferenceUtils::Get<IGUIFormInfo>(*reference)) SimpleClose(*form);
    if (auto* rewards = AppComponentRegistry::Get<Rewards::RewardController>()) rewards->StopShowing();
}

class ItemModelCrateResult : public Binding::ItemModel {
public:
    CrateResult* crateResult() const { return GetItem<CrateResult>(); }
    std::shared_ptr<CrateReceipt> crateReceipt() const { return crateResult() ? crateResult()->crateReceipt : nullptr; }
    Rewards::RewardItems rewardItems() const { return crateResult() ? crateResult()->rewardItems : Rewards::RewardItems(); }
    int32_t crateIndex() const { return crateResult() ? crateResult()->crateIndex : 0; }
    int32_t crateAmount() const { return crateResult() ? crateResult()->crateAmount : 0; }
    bool isLast() const { return !crateResult() || crateResult()->isLast(); }
    bool inQueue() const { return crateResult() && crateResult()->inQueue(); }
    int32_t cratesLeft() const { return crateAmount() - crateIndex(); }
    DB::IDBItem* bestRarity() const { return crateResult() ? crateResult()->bestRarity() : nullptr; }
    std::shared_ptr<Shop::IShopItem> shopItem() const { return crateResult() ? crateResult()->shopItem : nullptr; }
    std::shared_ptr<Shop::IShopItem> offerShopItem() const { return crateResult() ? crateResult()->offerShopItem : nullptr; }
    std::shared_ptr<Shop::IShopItem> againShopItem() const { return inQueue() && hasOfferShopItem() ? offerShopItem() : shopItem(); }
    bool canOpenAgain() const {
        auto* prices = AppComponentRegistry::Get<Economy::IPriceController>();
        return prices && againShopItem() && prices->CanAfford(againShopItem()->price().get());
    }
    bool hasShopItem() const { return shopItem() != nullptr; }
    bool hasOfferShopItem() const { return offerShopItem() != nullptr; }
};

class ItemModelIRewardItem : public Binding::ItemModel {
public:
    Rewards::IRewardItem* rewardItem() const { return GetItem<Rewards::IRewardItem>(); }
    DB::IDBItem* rarity() const {
        auto* rare = Cast<Rewards::IRareRewardItem>(rewardItem());
        return rare ? rare->rarity() : nullptr;
    }
};
KORVASTEL_TYPE(ItemModelIRewardItem, "Korvastel.KX") {
    type.Property("rewardItem", &ItemModelIRewardItem::rewardItem);
    type.Property("rarity", &ItemModelIRewardItem::rarity);
}

KORVASTEL_TYPE(CrateResult, "Korvastel.KX") {}
KORVASTEL_TYPE(CrateController, "Korvastel.KX") {
    type.Field("_crateFormReference", &CrateController::crateFormReference).NotNull();
    type.Field("_crateRewardFormReference", &CrateController::crateRewardFormReference).NotNull();
    type.Field("_crateResultFormReference", &CrateController::crateResultFormReference).NotNull();
}
KORVASTEL_TYPE(ItemModelCrateResult, "Korvastel.KX") {
    type.Property("crateResult", &ItemModelCrateResult::crateResult);
    type.Property("crateReceipt", &ItemModelCrateResult::crateReceipt);
    type.Property("rewardItems", &ItemModelCrateResult::rewardItems);
    type.Property("crateIndex", &ItemModelCrateResult::crateIndex);
    type.Property("crateAmount", &ItemModelCrateResult::crateAmount);
    type.Property("isLast", &ItemModelCrateResult::isLast);
    type.Property("inQueue", &ItemModelCrateResult::inQueue);
    type.Property("cratesLeft", &ItemModelCrateResult::cratesLeft);
    type.Property("bestRarity", &ItemModelCrateResult::bestRarity);
    type.Property("shopItem", &ItemModelCrateResult::shopItem);
    type.Property("offerShopItem", &ItemModelCrateResult::offerShopItem);
    type.Property("againShopItem", &ItemModelCrateResult::againShopItem);
    type.Property("canOpenAgain", &ItemModelCrateResult::canOpenAgain);
    type.Property("hasShopItem", &ItemModelCrateResult::hasShopItem);
    type.Property("hasOfferShopItem", &ItemModelCrateResult::hasOfferShopItem);
}

} // namespace Korvastel::KX::Crates
