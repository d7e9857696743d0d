#pragma once
#include "game/characters/setup/weapon.h"

namespace Korvastel::KX::Weapons::Craft {

// A weapon that is being made.
class WeaponCraftState : public Object, public virtual IChangeable {
public:
    std::string weaponId; // of the base weapon
    Inventory::RarityInfo* rarityInfo = nullptr;
    CharacterWeaponInfo* weaponInfo = nullptr;
    std::vector<std::string> customModifiers;
    // For screens: the same as a thing that nobody owns.
    const std::shared_ptr<InventoryCustomWeapon> weapon = Make<InventoryCustomWeapon>();

    void UpdateWeapon(); // after a change of the rest; tells both
    void CopyFrom(const WeaponCraftState& other);
};

} // namespace Korvastel::KX::Weapons::Craft
