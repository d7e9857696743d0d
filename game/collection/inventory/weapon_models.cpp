// What screens show of weapons.
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/characters/setup/weapon.h"

namespace Korvastel::KX::Weapons {

using Forms::Binding::ItemModelIChangeable;

class CharacterWeaponModel : public ItemModelIChangeable {};
KORVASTEL_TYPE(CharacterWeaponModel, "Korvastel.KX") {
    type.OfItem<CharacterWeapon>("baseCharacterPart");
    type.OfItem("basePartInfo", &CharacterWeapon::weaponInfo);
    type.OfItem("rarityInfo", &CharacterWeapon::rarity);
    type.OfItem<CharacterWeapon>("weapon");
    type.OfItem("weaponInfo", &CharacterWeapon::weaponInfo);
    type.OfItem("weaponTypeInfo", &CharacterWeapon::weaponTypeInfo);
}

class InventoryCustomWeaponModel : public ItemModelIChangeable {};
KORVASTEL_TYPE(InventoryCustomWeaponModel, "Korvastel.KX") {
    type.OfItem<InventoryCustomWeapon>("weapon");
    type.OfItem("rarityInfo", &InventoryCustomWeapon::rarity);
    type.OfItem("weaponInfo", &InventoryCustomWeapon::weaponInfo);
    type.OfItem("weaponTypeInfo", &InventoryCustomWeapon::weaponTypeInfo);
}

class InventoryWeaponModel : public ItemModelIChangeable {};
KORVASTEL_TYPE(InventoryWeaponModel, "Korvastel.KX") {
    type.OfItem<IInventoryWeapon>("weapon");
    type.OfItem("weaponTypeInfo", &IInventoryWeapon::weaponTypeInfo);
}

} // namespace Korvastel::KX::Weapons
