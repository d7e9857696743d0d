#pragma once
#include "game/characters/setup/weapon.h"
#include "game/shots/attack/battle_weapon.h"

namespace Korvastel::KX::Weapons {

// Makes battle weapons of the player's weapons. An app component.
class AppBattleWeaponProvider : public Object {
public:
    std::shared_ptr<BattleWeapon> CreateBattleWeapon(IInventoryWeapon& item) const; // none when the weapon's kind is gone
};

} // namespace Korvastel::KX::Weapons
