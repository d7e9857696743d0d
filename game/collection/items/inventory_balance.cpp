#include "game/collection/items/inventory_balance.h"
#include "framework/content/factory/json_table.h"
#include "game/characters/setup/character_part.h"
#include "game/characters/setup/rarities.h"
#include "game/characters/setup/weapon.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Inventory {

using Stats::MenuStat;
using Stats::StatModifierOrder;
using Stats::StatUtils::GetFormattedValue;

KORVASTEL_JSON(CharacterLevelBalance) {
    json.Key("level", &CharacterLevelBalance::level).AtMost(1000);
    json.Key("price", &CharacterLevelBalance::price);
}
KORVASTEL_JSON(CharacterBalance::StatCurve) {
    using StatCurve = CharacterBalance::StatCurve;
    json.Key("statInfo", &StatCurve::statInfo).Needed();
    json.Key("baseValue", &StatCurve::baseValue);
    json.Key("valuePerLevel", &StatCurve::valuePerLevel);
    json.Key("levelUpEvery", &StatCurve::levelUpEvery);
}
KORVASTEL_JSON(CharacterBalance) {
    json.Key("info", &CharacterBalance::characterId).Needed();
    json.Key("isDefault", &CharacterBalance::isDefault);
    json.Key("available", &CharacterBalance::isAvailable);
    json.Key("price", &CharacterBalance::price);
    json.Key("bonus", &CharacterBalance::bonusInfo);
    json.Key("stats", &CharacterBalance::stats);
}
KORVASTEL_JSON(ItemBalance::Stat) {
    json.Key("statInfo", &ItemBalance::Stat::statInfo).Needed();
    json.Key("value", &ItemBalance::Stat::value);
    json.Key("isPercent", &ItemBalance::Stat::isPercent);
    json.Key("isHidden", &ItemBalance::Stat::isHidden);
}
KORVASTEL_JSON(ItemBalance::Feat) {
    json.Key("positive", &ItemBalance::Feat::positive);
    json.Key("textKey", &ItemBalance::Feat::textKey).Needed();
    json.Key("modifier", &ItemBalance::Feat::modifier);
}
KORVASTEL_JSON(ItemBalance) {
    json.Key("itemInfo", &ItemBalance::itemInfo).Needed();
    json.Key("rarityInfo", &ItemBalance::rarityInfo).Needed();
    json.Key("isDefault", &ItemBalance::isDefault);
    json.Key("stats", &ItemBalance::statRows);
    json.Key("feats", &ItemBalance::featRows);
}
KORVASTEL_JSON(WeaponCollectionBalance::Level) {
    json.Key("level", &WeaponCollectionBalance::Level::level).Needed();
    json.Key("stats", &WeaponCollectionBalance::Level::statRows);
}
KORVASTEL_JSON(WeaponCollectionBalance) {
    json.Key("weaponType", &WeaponCollectionBalance::weaponTypeInfo).Needed();
    json.Key("levels", &WeaponCollectionBalance::levels);
}
KORVASTEL_JSON(InventoryBalanceContainer) {
    json.Key("characters", &InventoryBalanceContainer::characters);
    json.Key("characterUpgrades", &InventoryBalanceContainer::characterUpgrades);
    json.Key("items", &InventoryBalanceContainer::items);
    json.Key("weaponCollections", &InventoryBalanceContainer::weaponCollections);
}
static const DB::TextCheck section("Data", &Factory::Json::CheckText<InventoryBalanceContainer>, "inventoryBalance");

const CharacterLevelBalance* CharacterBalance::GetLevelBalance(int32_t level) const {
    auto at = static_cast<size_t>(std::max(0, level - 1));
    return at < levels.size() ? &levels[at] : nullptr;
}
std::shared_ptr<IPrice> CharacterBalance::GetUpgradePrice(int32_t level) const {
    auto* balance = GetLevelBalance(level);
    return balance ? balance->price : nullptr;
}
std::vector<std::shared_ptr<MenuStat>> CharacterBalance::GetStats(int32_t level) const {
    std::vector<std::shared_ptr<MenuStat>> result;
    auto* balance = GetLevelBalance(level);
    if (!balance) return result;
    for (auto& curve : stats) {
        if (!curve.statInfo) continue;
        auto stat = result.emplace_back(Make<MenuStat>());
        stat->statInfo = curve.statInfo;
        stat->currentValue = curve.ValueAt(balance->level);
        stat->nextValue = balance == &levels.back() ? stat->currentValue : curve.ValueAt(balance->level + 1);
        stat->deltaValue = stat->nextValue - stat->currentValue;
        stat->currentValueFormatted = GetFormattedValue(*curve.statInfo, stat->currentValue, StatModifierOrder::Plane);
        stat->nextValueFormatted = GetFormattedValue(*curve.statInfo, stat->nextValue, StatModifierOrder::Plane);
        stat->deltaValueFormatted = GetFormattedValue(*curve.statInfo, stat->deltaValue, StatModifierOrder::Plane);
    }
    return result;
}

static ItemStats MakeStats(const std::vector<ItemBalance::Stat>& rows) {
    ItemStats stats;
    for (auto& row : rows) {
        if (!row.statInfo) continue;
        auto stat = stats.emplace_back(Make<InventoryItemStat>());
        stat->statInfo = row.statInfo;
        stat->amount = row.value;
        stat->modifierOrder = row.isPercent ? StatModifierOrder::PercentageDelta : StatModifierOrder::Plane;
        stat->isHidden = row.isHidden;
    }
    return stats;
}

void InventoryBalanceContainer::Reload(const HashPtr& data) {
    Factory::Json::JsonTables::Read(*this, data);
    for (auto& character : characters) character.levels = characterUpgrades;
    for (auto& item : items) {
        item.stats = MakeStats(item.statRows);
        std::vector<std::shared_ptr<Stats::IBaseStat>> all(item.stats.begin(), item.stats.end());
        const char* sign = Cast<Weapons::CharacterWeaponInfo>(item.itemInfo) ? "" : "+";
        for (auto& stat : item.stats) stat->formattedValue = sign + GetFormattedValue(*stat, stat->modifierOrder, all);
        for (auto& row : item.featRows) {
            auto feat = item.feats.emplace_back(Make<InventoryItemFeat>());
            feat->positive = row.positive;
            feat->text = row.textKey;
            if (row.modifier) feat->mechanics.push_back(row.modifier);
        }
    }
    for (auto& collection : weaponCollections)
        for (auto& level : collection.levels) {
            level.stats = MakeStats(level.statRows);
            for (auto& stat : level.stats)
                stat->formattedValue = '+' + GetFormattedValue(*stat->statInfo, stat->amount, stat->modifierOrder);
        }
    MarkAsChanged();
}
void InventoryBalanceContainer::Clear() {
    characters.clear();
    characterUpgrades.clear();
    items.clear();
    weaponCollections.clear();
    MarkAsChanged();
}

const CharacterBalance* InventoryBalanceContainer::GetCharacter(const std::string& characterId) const {
    auto at = std::find_if(characters.begin(), characters.end(), [&](auto& character) { return character.characterId == characterId; });
    return at == characters.end() ? nullptr : &*at;
}
const ItemBalance* InventoryBalanceContainer::GetItemBalance(const IInventoryItem& item) const {
    auto at = std::find_if(items.begin(), items.end(),
                           [&](auto& row) { return row.itemInfo == item.itemInfo() && row.rarityInfo == item.rarityInfo(); });
    return at == items.end() ? nullptr : &*at;
}
bool InventoryBalanceContainer::CanFuse(const IInventoryItem& item) const {
    return dynamic_cast<const VirtualInventoryItem*>(&item) && item.rarityInfo() != Rarities::Top();
}

KORVASTEL_TYPE(InventoryBalanceContainer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Inventory
