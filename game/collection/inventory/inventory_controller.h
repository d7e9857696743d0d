#pragma once
#include "framework/content/components/base_app_component.h"
#include "framework/content/database/item_reference.h"
#include "game/actors/characters/character_setup.h"
#include "game/collection/weapons/battle_weapon.h"

namespace Korvastel::KX::Inventory {

// Who the player is, and what he carries: so far the same for everybody.
class InventoryController : public BaseAppComponent {
public:
    DB::DBItemReference characterReference, weaponReference;
    std::vector<DB::DBItemReference> weaponMechanics; // of every weapon: launch modifiers
    std::shared_ptr<Characters::CompleteCharacter> currentCharacter();
    std::shared_ptr<Weapons::BattleWeapon> CreateBattleWeapon(Weapons::IInventoryWeapon& weapon) const;
private:
    std::shared_ptr<Characters::CompleteCharacter> _currentCharacter;
};

} // namespace Korvastel::KX::Inventory
