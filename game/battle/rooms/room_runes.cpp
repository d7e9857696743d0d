#include "game/battle/rooms/room_runes.h"
#include "engine/scene/scenes.h"
#include "framework/content/database/db_list.h"
#include "game/battle/session/battle_room.h"
#include "game/battle/session/room_exit.h"
#include "game/battle/spawn/rune.h"

namespace Korvastel::KX::Battle {

void BattleRuneComponent::InitializeRoom(BattleRoom& room) { BattleSpawn::SpawnRune(rune, &room.sceneObject()); }

void AutoSpawnHealInRoom::InitializeRoom(BattleRoom& room) {
    if (spawnEvery <= 0 || (room.roomIndex + 1) % spawnEvery != 0) return;
    auto* runeInfo = DB::DBList::GetItem<RuneMap>().healRuneInfo;
    auto* exit = Scenes::Find<RoomExit>();
    if (exit && !IgnoreRoom(room, runeInfo))
        BattleSpawn::SpawnRune({runeInfo, (exit->transform().position() - Vector3(0, 2, 0)).xy()}, &room.sceneObject());
}
bool AutoSpawnHealInRoom::IgnoreRoom(BattleRoom& room, const RuneInfo* runeInfo) {
    return std::ranges::any_of(room.startParams().componentStorage.GetComponents<BattleRuneComponent>(),
                               [&](BattleRuneComponent* component) { return component->rune.runeInfo == runeInfo; });
}

} // namespace Korvastel::KX::Battle
