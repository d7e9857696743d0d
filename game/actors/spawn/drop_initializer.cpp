#include "game/actors/spawn/drop_initializer.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/components/death_drop.h"

namespace Korvastel::KX::Battle {

void CharacterDropInitializer::Init(CharacterSpawnProcess& process) {
    if (auto* drops = AppComponents::AppComponentRegistry::Get<BattleDropManager>())
        ActorUtils::AddRuntimeComponent<DeathDropRuntimeComponent>(*process.characterController).Initialize(*drops, dropItems);
}

} // namespace Korvastel::KX::Battle
