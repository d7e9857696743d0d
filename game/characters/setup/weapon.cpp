#include "game/characters/setup/weapon.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Weapons {

KORVASTEL_TYPE(WeaponAnimationGroupInfo, "Korvastel.KX") {}
KORVASTEL_TYPE(CharacterWeaponInfo, "Korvastel.KX") {
    type.SubAsset<SceneObject>("Template");
    type.Field("weaponTypeInfo", &CharacterWeaponInfo::weaponTypeInfo);
    type.Field("animationGroupInfo", &CharacterWeaponInfo::animationGroupInfo);
    type.Field("attackTypeInfo", &CharacterWeaponInfo::attackTypeInfo).NotNull();
    type.Field("damageTypeInfo", &CharacterWeaponInfo::damageTypeInfo);
    type.Field("projectileInfo", &CharacterWeaponInfo::projectileInfo).NotNull();
}

KORVASTEL_JSON(CharacterWeapon) {
    json.Name("weapon");
    json.Base<Inventory::BaseCharacterPart>();
}
KORVASTEL_TYPE(CharacterWeapon, "Korvastel.KX") {}

KORVASTEL_JSON(InventoryCustomWeapon) {
    json.Name("customWeapon");
    json.Key("id", &InventoryCustomWeapon::guid);
    json.Key("weaponId", &InventoryCustomWeapon::weaponId);
    json.Key("rarityInfo", &InventoryCustomWeapon::rarity).Needed();
    json.Key("info", &InventoryCustomWeapon::weaponInfo).Needed();
    json.Key("modifiers", &InventoryCustomWeapon::customModifiers);
}
KORVASTEL_TYPE(InventoryCustomWeapon, "Korvastel.KX") {}

} // namespace Korvastel::KX::Weapons
