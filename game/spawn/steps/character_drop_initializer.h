#pragma once
#include "game/actors/actors/actor_utils.h"
#include "game/battle/spawn/spawn_request.h"
#include "game/run/drops/death_drop.h"

namespace Korvastel::KX::Battle {

// In the request of one enemy: what it drops.
class CharacterDropInitializer : public Object, public virtual IBattleCharacterInitializer {
public:
    std::vector<DropItemParams> dropItems;
    void Init(CharacterSpawnProcess& process) override {
        if (auto* manager = AppComponentRegistry::Get<BattleDropManager>())
            ActorUtils::AddRuntimeComponent<DeathDropRuntimeComponent>(*process.characterController).Initialize(*manager, dropItems);
    }
};

} // namespace Korvastel::KX::Battle
