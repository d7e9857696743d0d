// What screens show of weapons.
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/characters/setup/weapon.h"

namespace Korvastel::KX::Weapons {

using Forms::Binding::ItemModelIChangeable;

template<class Weapon> class WeaponModelOf : public ItemModelIChangeable {
public:
    Weapon* weapon() const { return GetItem<Weapon>(); }
    CharacterWeaponTypeInfo* weaponTypeInfo() const { return weapon() ? weapon()->weaponTypeInfo() : nullptr; }
};

class CharacterWeaponModel : public WeaponModelOf<CharacterWeapon> {
public:
    CharacterWeaponInfo* weaponInfo() const { return weapon() ? weapon()->weaponInfo() : nullptr; }
    Inventory::RarityInfo* rarityInfo() const { return weapon() ? weapon()->rarity : nullptr; }
};
KORVASTEL_TYPE(CharacterWeaponModel, "Korvastel.KX") {
    type.Property("baseCharacterPart", &CharacterWeaponModel::weapon);
    type.Property("basePartInfo", &CharacterWeaponModel::weaponInfo);
    type.Property("rarityInfo", &CharacterWeaponModel::rarityInfo);
    type.Property("weapon", &CharacterWeaponModel::weapon);
    type.Property("weaponInfo", &CharacterWeaponModel::weaponInfo);
    type.Property("weaponTypeInfo", &CharacterWeaponModel::weaponTypeInfo);
}

class InventoryCustomWeaponModel : public WeaponModelOf<InventoryCustomWeapon> {
public:
    CharacterWeaponInfo* weaponInfo() const { return weapon() ? weapon()->weaponInfo : nullptr; }
    Inventory::RarityInfo* rarityInfo() const { return weapon() ? weapon()->rarity : nullptr; }
};
KORVASTEL_TYPE(InventoryCustomWeaponModel, "Korvastel.KX") {
    type.Property("weapon", &InventoryCustomWeaponModel::weapon);
    type.Property("rarityInfo", &InventoryCustomWeaponModel::rarityInfo);
    type.Property("weaponInfo", &InventoryCustomWeaponModel::weaponInfo);
    type.Property("weaponTypeInfo", &InventoryCustomWeaponModel::weaponTypeInfo);
}

class InventoryWeaponModel : public WeaponModelOf<IInventoryWeapon> {};
KORVASTEL_TYPE(InventoryWeaponModel, "Korvastel.KX") {
    type.Property("weapon", &InventoryWeaponModel::weapon);
    type.Property("weaponTypeInfo", &InventoryWeaponModel::weaponTypeInfo);
}

} // namespace Korvastel::KX::Weapons
