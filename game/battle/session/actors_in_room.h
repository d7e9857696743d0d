#pragma once
#include "game/actors/actors/battle_actor.h"

namespace Korvastel::KX::Battle::ActorUtils {

// Tell everybody in the room who came and who died.
void HandleActorSpawnInRoom(IBattleActor& actor);
void HandleActorDeathInRoom(IBattleActor& actor);

} // namespace Korvastel::KX::Battle::ActorUtils
