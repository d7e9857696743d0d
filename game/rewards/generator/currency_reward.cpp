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

class CountableRewardItemModel : public Binding::ItemModel {};
class ItemModelCurrencyRewardItem : public Binding::ItemModel {};

KORVASTEL_TYPE(CurrencyRewardItem, "Korvastel.KX") {}
KORVASTEL_TYPE(CurrencyGeneratorItem, "Korvastel.KX") {}
KORVASTEL_TYPE(CountableRewardItemModel, "Korvastel.KX") {
    type.OfItem<ICountableRewardItem>("rewardItem");
    type.OfItem("amount", &ICountableRewardItem::GetAmount);
}
KORVASTEL_TYPE(ItemModelCurrencyRewardItem, "Korvastel.KX") {
    type.OfItem<CurrencyRewardItem>("rewardItem");
    type.OfItem("currencyInfo", &CurrencyRewardItem::currencyInfo);
    type.OfItem("amount", &CurrencyRewardItem::amount);
}

} // namespace Korvastel::KX::Rewards
