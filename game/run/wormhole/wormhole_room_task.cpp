#include "game/run/wormhole/wormhole_room_task.h"
#include "game/run/waves/spawn_points.h"

namespace Korvastel::KX::Battle::Wormhole {

void WormholeRoomTask::Start(BattleRoom& room) {
    RoomEnemySpawnPointRandomCalculator(_seed).CalculatePoints(_waveComponent->enemies());
    _waveComponent->Start(room);
}

} // namespace Korvastel::KX::Battle::Wormhole
