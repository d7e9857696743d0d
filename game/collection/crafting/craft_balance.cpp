#include "game/collection/crafting/craft_balance.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Weapons::Craft {

KORVASTEL_JSON(WeaponCraftRarity) {
    json.Key("rarity", &WeaponCraftRarity::rarityInfo).Needed();
    json.Key("weight", &WeaponCraftRarity::weight);
}
KORVASTEL_JSON(WeaponCraftModifierPool) {
    json.Key("pool", &WeaponCraftModifierPool::poolId).Needed();
    json.Key("amount", &WeaponCraftModifierPool::rollAmount).AtMost(100);
}
KORVASTEL_JSON(WeaponCraftInputBalance) {
    json.Key("blueprintAmount", &WeaponCraftInputBalance::blueprintAmount).Needed();
    json.Key("price", &WeaponCraftInputBalance::craftPrice).Needed();
    json.Key("viewRarity", &WeaponCraftInputBalance::viewRarityInfo);
    json.Key("rarities", &WeaponCraftInputBalance::rarities).Needed();
    json.Key("modifiers", &WeaponCraftInputBalance::modifiers);
}
KORVASTEL_JSON(WeaponCraftWeaponBalance) {
    json.Key("weaponId", &WeaponCraftWeaponBalance::weaponId).Needed();
    json.Key("rarity", &WeaponCraftWeaponBalance::rarityInfo).Needed();
    json.Key("weight", &WeaponCraftWeaponBalance::weight);
}
KORVASTEL_JSON(WeaponCraftActionPoolBalance::Item) {
    using Item = WeaponCraftActionPoolBalance::Item;
    json.Key("modifierId", &Item::id).Needed();
    json.Key("weight", &Item::weight);
    json.Key("rarity", &Item::rarityInfo).Needed();
    json.Inline(&Item::craftAction);
}
KORVASTEL_JSON(WeaponCraftActionPoolBalance) {
    json.Key("id", &WeaponCraftActionPoolBalance::id).Needed();
    json.Key("items", &WeaponCraftActionPoolBalance::items);
}
KORVASTEL_JSON(CraftModifierBalance) {
    json.Key("id", &CraftModifierBalance::id).Needed();
    json.Key("rarity", &CraftModifierBalance::rarityInfo);
    json.Inline(&CraftModifierBalance::craftAction);
}
KORVASTEL_JSON(WeaponCraftBalanceContainer) {
    json.Key("craftInput", &WeaponCraftBalanceContainer::craftInputs);
    json.Key("weaponPools", &WeaponCraftBalanceContainer::weapons);
    json.Key("modifierPools", &WeaponCraftBalanceContainer::actionPools);
    json.Key("craftModifiers", &WeaponCraftBalanceContainer::craftModifiers);
}
static const DB::TextCheck section("Data", &Factory::Json::CheckText<WeaponCraftBalanceContainer>, "weaponCraft");

const WeaponCraftInputBalance* WeaponCraftBalanceContainer::FindCraftInput(int32_t blueprintAmount) const {
    const WeaponCraftInputBalance* found = craftInputs.empty() ? nullptr : &craftInputs[0];
    for (auto& input : craftInputs)
        if (input.blueprintAmount <= blueprintAmount) found = &input;
    return found;
}
const WeaponCraftActionPoolBalance* WeaponCraftBalanceContainer::GetActionPool(const std::string& id) const {
    for (auto& pool : actionPools)
        if (pool.id == id) return &pool;
    return nullptr;
}
std::shared_ptr<Actions::IWeaponCraftAction> WeaponCraftBalanceContainer::GetCraftModifier(const std::string& modifierId) const {
    for (auto& modifier : craftModifiers)
        if (modifier.id == modifierId) return modifier.craftAction;
    return nullptr;
}
void WeaponCraftBalanceContainer::Clear() {
    craftInputs.clear();
    weapons.clear();
    actionPools.clear();
    craftModifiers.clear();
}
void WeaponCraftBalanceContainer::Reload(const HashPtr& data) {
    Factory::Json::JsonTables::Read(*this, data);
    MarkAsChanged();
}

KORVASTEL_TYPE(WeaponCraftBalanceContainer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Weapons::Craft
