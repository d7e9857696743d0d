#include "game/run/waves/random_enemies.h"
#include "engine/app/log.h"
#include "framework/core/random/random_utils.h"

namespace Korvastel::KX::Battle {

RandomEnemyGenerator::RandomEnemyGenerator(IBattleBalanceContainer& battleBalance, const GeneratorParams& generatorParams, int32_t seed)
    : _battleBalance(battleBalance), _params(generatorParams), _random(seed) {}

std::vector<RandomEnemyGenerator::EnemyBalance> RandomEnemyGenerator::GetEnemyPool() const {
    std::vector<EnemyBalance> candidates;
    auto& pools = _battleBalance.GetEnemyPools();
    auto pool = std::ranges::find(pools, _params.enemyPoolId, &EnemyPoolBalance::id);
    if (pool == pools.end()) {
        Log::Error("Unknown enemy pool \"{0}\"", _params.enemyPoolId);
        return candidates;
    }
    auto& enemies = _battleBalance.GetEnemies();
    for (auto& entry : pool->enemies) {
        auto balance = std::ranges::find(enemies, entry.info, &Battle::EnemyBalance::info);
        if (balance == enemies.end() || entry.weight <= 0 || !IsAvailable(*balance, _params.minPowerValue, _params.maxPowerValue)) continue;
        if (balance->spawnValue > 0)
            candidates.push_back({&*balance, entry.weight, balance->spawnValue});
        else
            Log::Warning("{0} costs nothing: no wave would ever be full of them", entry.info->name());
    }
    return candidates;
}

std::vector<std::shared_ptr<CharacterSpawnRequest>> RandomEnemyGenerator::GenerateEnemies() {
    std::vector<std::shared_ptr<CharacterSpawnRequest>> requests;
    auto candidates = GetEnemyPool();
    for (float left = _params.spawnValue; left > 0 && !candidates.empty();) {
        auto picked = Utils::RandomUtils::RandomItem(candidates, _random.Next(), &EnemyBalance::weight);
        if (!picked) break;
        auto request = Make<CharacterSpawnRequest>();
        request->category = picked->balance->isBoss ? CharacterCategory::Boss : CharacterCategory::Enemy;
        request->faction = CharacterFaction::Opponent;
        request->characterSetup = Make<Characters::CompleteCharacter>(picked->balance->info);
        requests.push_back(std::move(request));
        left -= picked->spawnValue;
        std::erase_if(candidates, [&](auto& candidate) { return candidate.spawnValue > left; });
    }
    return requests;
}

} // namespace Korvastel::KX::Battle
