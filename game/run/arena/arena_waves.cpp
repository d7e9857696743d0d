#include "game/run/arena/arena_waves.h"
#include "game/run/waves/spawn_points.h"

namespace Korvastel::KX::Battle::Arena {

void ArenaBaseWaveProvider::AddWave(const std::vector<std::shared_ptr<CharacterSpawnRequest>>& enemies, int32_t seed) {
    _waves.push_back({seed, enemies});
    _enemies.insert(_enemies.end(), enemies.begin(), enemies.end());
}

ArenaWaveDescription ArenaBaseWaveProvider::GetCurrentWaveDescriptions() {
    ArenaWaveDescription description;
    if (_index < _waves.size()) {
        description.seed = _waves[_index].seed;
        description.enemies = _waves[_index].enemies;
    }
    ++_index;
    return description;
}

void RandomArenaWaveProvider::PrepareWave(ArenaWaveDescription& description) {
    RoomEnemySpawnPointRandomCalculator(description.seed).CalculatePoints(description.enemies);
}

} // namespace Korvastel::KX::Battle::Arena
