#include "game/collection/items/weapon_balance.h"
#include "framework/content/factory/json_table.h"
#include "game/app/logging/debug_utils.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Weapons {

using Stats::StatModifierOrder;

KORVASTEL_JSON(WeaponModifier::StatRow) {
    using StatRow = WeaponModifier::StatRow;
    json.Key("info", &StatRow::info).Needed();
    json.Key("value", &StatRow::value);
    json.Key("order", &StatRow::order, StatRow::Unknown).Needed();
}
KORVASTEL_JSON(WeaponModifier) {
    json.Key("id", &WeaponModifier::id).Needed();
    json.Key("rarity", &WeaponModifier::rarityInfo).Needed();
    json.Key("stats", &WeaponModifier::statRows);
    json.Key("mechanics", &WeaponModifier::mechanics);
}
KORVASTEL_JSON(WeaponBaseBalance::StatRow) {
    json.Key("statInfo", &WeaponBaseBalance::StatRow::statInfo).Needed();
    json.Key("value", &WeaponBaseBalance::StatRow::value);
}
KORVASTEL_JSON(WeaponBaseBalance) {
    json.Key("id", &WeaponBaseBalance::id).Needed();
    json.Key("info", &WeaponBaseBalance::weaponInfo).Needed();
    json.Key("rarity", &WeaponBaseBalance::rarityInfo).Needed();
    json.Key("stats", &WeaponBaseBalance::statRows);
    json.Key("modifiers", &WeaponBaseBalance::baseModifiers);
}
KORVASTEL_JSON(WeaponBalanceContainer) {
    json.Key("modifiers", &WeaponBalanceContainer::modifiers);
    json.Key("baseWeapons", &WeaponBalanceContainer::baseWeapons);
}
static const DB::TextCheck section("Data", &Factory::Json::CheckText<WeaponBalanceContainer>, "weapons");

void WeaponModifier::Apply(Stats::IAdvancedStatContainer& statContainer) {
    for (auto& stat : stats) Stats::StatUtils::AddModifier(statContainer, stat->statInfo, stat->amount, stat->modifierOrder);
}
void WeaponModifier::Modify(BattleWeapon& battleWeapon) {
    for (auto* mechanic : mechanics) {
        if (auto* attack = Cast<Battle::IAttackLaunchModifier>(mechanic))
            battleWeapon.attackLaunchModifiers.push_back(Korvastel::Share(*attack));
        else if (auto* projectile = Cast<Battle::IProjectileLaunchModifier>(mechanic))
            battleWeapon.projectileLaunchModifiers.push_back(Korvastel::Share(*projectile));
        else if (auto* weapon = Cast<IBattleWeaponModifier>(mechanic))
            weapon->Modify(battleWeapon);
    }
}

const WeaponBaseBalance* WeaponBalanceContainer::GetWeaponBaseBalance(const std::string& weaponId, const RarityInfo* rarityInfo) const {
    auto at =
        std::find_if(baseWeapons.begin(), baseWeapons.end(), [&](auto& row) { return row.id == weaponId && row.rarityInfo == rarityInfo; });
    return at == baseWeapons.end() ? nullptr : &*at;
}
std::shared_ptr<WeaponModifier> WeaponBalanceContainer::GetModifier(const std::string& modifierId) const {
    auto at = std::find_if(modifiers.begin(), modifiers.end(), [&](auto& modifier) { return modifier->id == modifierId; });
    return at == modifiers.end() ? nullptr : *at;
}
std::vector<std::shared_ptr<WeaponModifier>> WeaponBalanceContainer::GetModifiersOf(const IInventoryWeapon& weapon) const {
    std::vector<std::shared_ptr<WeaponModifier>> found;
    auto add = [&](const std::vector<std::string>& ids) {
        for (auto& id : ids)
            if (auto modifier = GetModifier(id)) found.push_back(std::move(modifier));
    };
    if (auto* row = GetWeaponBaseBalance(weapon)) add(row->baseModifiers);
    if (auto* custom = dynamic_cast<const InventoryCustomWeapon*>(&weapon)) add(custom->customModifiers);
    return found;
}

void WeaponBalanceContainer::Clear() {
    modifiers.clear();
    baseWeapons.clear();
}
void WeaponBalanceContainer::Reload(const HashPtr& data) {
    Factory::Json::JsonTables::Read(*this, data);
    for (auto& modifier : modifiers)
        for (auto& row : modifier->statRows) {
            if (row.order < StatModifierOrder::Plane || row.order > StatModifierOrder::Limit) {
                DebugUtils::LogFormat(DebugLevel::Error, "Weapon modifier \"{0}\" has a stat of an unknown order, which is left out.",
                                      modifier->id);
                continue;
            }
            auto stat = modifier->stats.emplace_back(Make<Inventory::InventoryItemStat>());
            stat->statInfo = row.info;
            stat->amount = row.value;
            stat->modifierOrder = row.order;
        }
    for (auto& weapon : baseWeapons)
        for (auto& row : weapon.statRows) {
            if (!row.statInfo) continue;
            auto stat = weapon.baseStats.emplace_back(Make<Inventory::InventoryItemStat>());
            stat->statInfo = row.statInfo;
            stat->amount = row.value;
            stat->formattedValue = Stats::StatUtils::GetFormattedValue(*row.statInfo, row.value);
        }
    MarkAsChanged();
}

KORVASTEL_TYPE(WeaponModifier, "Korvastel.KX") {}
KORVASTEL_TYPE(WeaponBalanceContainer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Weapons
