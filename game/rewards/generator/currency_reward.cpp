#include "game/rewards/generator/currency_reward.h"
#include "engine/math/saturate.h"
#include "framework/content/factory/json_table.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/economy/currencies/currency_controller.h"

namespace Korvastel::KX::Rewards {

using Economy::CurrencyInfo;

void CurrencyRewardItem::Apply(AppTransaction& transaction) { Economy::CurrencyUtils::Earn(currencyInfo, amount, transaction); }
bool CurrencyRewardItem::IsEqual(const IRewardItem& other) const {
    auto* same = dynamic_cast<const CurrencyRewardItem*>(&other);
    return same && same->currencyInfo == currencyInfo && same->amount == amount;
}
bool CurrencyRewardItem::Merge(const IRewardItem& other) {
    auto* more = dynamic_cast<const CurrencyRewardItem*>(&other);
    if (!more || more->currencyInfo != currencyInfo || !Types::CanConvert(typeid(*this), typeid(*more))) return false;
    amount = Saturate(int64_t{amount} + more->amount);
    return true;
}

KORVASTEL_JSON(CurrencyRewardItem) {
    json.Name("currency");
    json.Key("item", &CurrencyRewardItem::currencyInfo).Needed();
    json.Key("amount", &CurrencyRewardItem::amount);
}
KORVASTEL_JSON(CurrencyGeneratorItem) {
    json.Name("currency");
    json.Key("item", &CurrencyGeneratorItem::currencyInfo).Needed();
}

class CountableRewardItemModel : public Binding::ItemModel {
public:
    ICountableRewardItem* rewardItem() const { return GetItem<ICountableRewardItem>(); }
    int32_t amount() const { return rewardItem() ? rewardItem()->GetAmount() : 0; }
};
class ItemModelCurrencyRewardItem : public Binding::ItemModel {
public:
    CurrencyRewardItem* rewardItem() const { return GetItem<CurrencyRewardItem>(); }
    CurrencyInfo* currencyInfo() const { return rewardItem() ? rewardItem()->currencyInfo : nullptr; }
    int32_t amount() const { return rewardItem() ? rewardItem()->amount : 0; }
};

KORVASTEL_TYPE(CurrencyRewardItem, "Korvastel.KX") {}
KORVASTEL_TYPE(CurrencyGeneratorItem, "Korvastel.KX") {}
KORVASTEL_TYPE(CountableRewardItemModel, "Korvastel.KX") {
    type.Property("rewardItem", &CountableRewardItemModel::rewardItem);
    type.Property("amount", &CountableRewardItemModel::amount);
}
KORVASTEL_TYPE(ItemModelCurrencyRewardItem, "Korvastel.KX") {
    type.Property("rewardItem", &ItemModelCurrencyRewardItem::rewardItem);
    type.Property("currencyInfo", &ItemModelCurrencyRewardItem::currencyInfo);
    type.Property("amount", &ItemModelCurrencyRewardItem::amount);
}

} // namespace Korvastel::KX::Rewards
