#include "game/market/shop/shop_items.h"
#include "framework/content/factory/json_table.h"
#include "framework/core/text/string_utils.h"
#include "game/app/logging/debug_utils.h"
#include "game/market/shop/shop_controller.h"
#include "game/rewards/crates/crate_reward.h"
#include "game/rewards/generator/currency_reward.h"
#include "game/rewards/items/reward_list_step.h"

namespace Korvastel::Factory::Json {

using KX::Shop::CrateShopCategory;

// By its name, in any letter case.
template<> struct JsonForm<CrateShopCategory> {
    static constexpr std::array<const char*, 4> names{"None", "Default", "Special", "Daily"};
    static size_t Find(const Value& json) {
        return std::find_if(names.begin(), names.end(), [&](auto* name) { return Utils::StringUtils::Equal(name, ToText(json), true); }) -
               names.begin();
    }
    static void Read(CrateShopCategory& field, const HashPtr& data, const std::string& key, const CrateShopCategory&) {
        field = static_cast<CrateShopCategory>(Find(JsonValuesUtils::GetString(data, key)) % names.size());
    }
    static void Write(const CrateShopCategory& field, const HashPtr& data, const std::string& key) {
        data->Set(key, names[static_cast<size_t>(field)]);
    }
    static void Check(const Value& json, JsonCheck& check) {
        if (Find(json) == names.size()) check.Tell("there is no category \"" + ToText(json) + "\"");
    }
};

} // namespace Korvastel::Factory::Json

namespace Korvastel::KX::Shop {

using Crates::CrateUtils::Grant;

void CurrencyShopItem::Apply(AppTransaction& transaction, const Callback<bool>& callback) {
    if (!currencyInfo) return callback(false);
    Rewards::RewardItems rewards{Make<Rewards::CurrencyRewardItem>(currencyInfo, amount)};
    Transactions::AppTransactionUtils::AddRewardSource(transaction, rewards);
    ActionQueue::Steps::RewardListStep::Queue(std::move(rewards), transaction);
    callback(true);
}

void CrateShopItem::Apply(AppTransaction& transaction, const Callback<bool>& callback) {
    auto* shop = AppComponentRegistry::Get<ShopController>();
    int32_t purchaseIndex = shop ? shop->GetPurchaseAmount(*this) : 0;
    auto specific = std::find_if(specificRewards.begin(), specificRewards.end(), [&](auto& one) { return one.purchaseIndex == purchaseIndex; });
    callback(Grant(crateReceipt, shopItemId, 1, transaction, specific == specificRewards.end() ? crateReceipt->rewardId : specific->rewardId));
}

void CratePackShopItem::Apply(AppTransaction& transaction, const Callback<bool>& callback) {
    auto original = originalShopItem();
    if (!original) DebugUtils::LogFormat(DebugLevel::Error, "No original item with id \"{0}\"", originalItemId);
    callback(original && Grant(original->crateReceipt, originalItemId, amount, transaction, original->crateReceipt->rewardId));
}

KORVASTEL_JSON(CurrencyShopItem) {
    json.Name("currency");
    json.Key("id", &CurrencyShopItem::shopItemId).Needed();
    json.Key("item", &CurrencyShopItem::currencyInfo).Needed();
    json.Key("amount", &CurrencyShopItem::amount);
    json.Key("icon", &CurrencyShopItem::iconInfo);
    json.Key("priceCollection", &CurrencyShopItem::prices).Needed();
}
KORVASTEL_JSON(CrateShopItem::ShopItemSpecificReward) {
    json.Key("index", &CrateShopItem::ShopItemSpecificReward::purchaseIndex);
    json.Key("rewardId", &CrateShopItem::ShopItemSpecificReward::rewardId);
}
KORVASTEL_JSON(CrateShopItem) {
    json.Name("crate");
    json.Key("id", &CrateShopItem::shopItemId).Needed();
    json.Key("category", &CrateShopItem::category);
    json.Key("receipt", &CrateShopItem::crateReceipt).Needed();
    json.Key("previewRewardId", &CrateShopItem::previewRewardId);
    json.Key("priceCollection", &CrateShopItem::prices).Needed();
    json.Key("specificRewards", &CrateShopItem::specificRewards);
}
KORVASTEL_JSON(CratePackShopItem) {
    json.Name("crates");
    json.Key("id", &CratePackShopItem::shopItemId).Needed();
    json.Key("originalItemId", &CratePackShopItem::originalItemId).Needed();
    json.Key("amount", &CratePackShopItem::amount);
    json.Key("priceCollection", &CratePackShopItem::prices).Needed();
}

KORVASTEL_TYPE(CurrencyShopItem, "Korvastel.KX") {}
KORVASTEL_TYPE(CrateShopItem, "Korvastel.KX") {}
KORVASTEL_TYPE(CratePackShopItem, "Korvastel.KX") {}

} // namespace Korvastel::KX::Shop
