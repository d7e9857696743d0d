#pragma once
#include "game/battle/spawn/spawn_request.h"

namespace Korvastel::KX::Weapons {
class BattleWeapon;
}

namespace Korvastel::KX::Battle {

// Every character may have modifiers of his attacks; the player also has a weapon that fires by itself.
class PlayerAttackComponentInitializer : public Component, public virtual IBattleCharacterInitializer {
public:
    void Init(CharacterSpawnProcess& process) override;
    // Also in the middle of a battle. What he has gained for his attacks stays.
    static void SetPlayerWeapon(BattleCharacterController& player, Weapons::BattleWeapon& weapon);
};

} // namespace Korvastel::KX::Battle
