#include "game/battle/session/actors_in_room.h"
#include "game/battle/session/battle_room.h"

namespace Korvastel::KX::Battle::ActorUtils {

void HandleActorSpawnInRoom(IBattleActor& actor) {
    if (auto* room = AppComponentRegistry::Get<BattleRoom>())
        room->InvokeRoomComponents<IActorSpawnHandler>("HandleActorSpawn",
                                                       [&](IActorSpawnHandler& handler) { handler.HandleActorSpawn(actor); });
}
void HandleActorDeathInRoom(IBattleActor& actor) {
    if (auto* room = AppComponentRegistry::Get<BattleRoom>())
        room->InvokeRoomComponents<IActorDeathHandler>("HandleActorDeath",
                                                       [&](IActorDeathHandler& handler) { handler.HandleActorDeath(actor); });
}

} // namespace Korvastel::KX::Battle::ActorUtils
