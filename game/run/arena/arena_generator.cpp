#include "game/run/arena/arena_generator.h"
#include "framework/content/components/app_component_registry.h"

namespace Korvastel::KX::Battle::Arena {

ArenaGenerator::ArenaGenerator(int32_t seed, std::shared_ptr<IArenaLevelBalanceProvide> arenaLevelBalance,
                               std::shared_ptr<ISpawnValuePool> spawnValuePool, std::shared_ptr<IStatPool> statPool,
                               std::shared_ptr<IDropPool> dropPool)
    : _random(seed), _arenaLevelBalance(std::move(arenaLevelBalance)), _spawnValuePool(std::move(spawnValuePool)),
      _statPool(std::move(statPool)), _dropPool(std::move(dropPool)) {}

std::shared_ptr<BattleArenaComponent> ArenaGenerator::GenerateArenaTask(int32_t index) {
    auto params = _spawnValuePool->GetGeneratorParams(index);
    auto waves = Make<RandomArenaWaveProvider>();
    auto* balance = AppComponents::AppComponentRegistry::Get<IBattleBalanceContainer>();
    for (int32_t wave = _arenaLevelBalance->GetWaveAmount(index); wave > 0; --wave) {
        auto enemies = RandomEnemyGenerator(*balance, *params, _random.Next()).GenerateEnemies();
        waves->AddWave(enemies, _random.Next());
    }
    auto multipliers = _statPool->GetEnemyStats(index);
    for (auto& enemy : waves->enemies()) BattleSpawnUtils::InitializeStats(*enemy, multipliers);
    _dropPool->FillDrop(index, _random.Next(), waves->enemies());

    auto arena = Make<BattleArenaComponent>();
    arena->waveProvider = waves;
    arena->waveMaxDuration = waveMaxDuration;
    arena->waveSpawnDelay = waveSpawnDelay;
    arena->showWidget = showWidget;
    return arena;
}

} // namespace Korvastel::KX::Battle::Arena
