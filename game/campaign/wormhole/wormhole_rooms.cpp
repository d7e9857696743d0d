#include "game/campaign/wormhole/wormhole_rooms.h"
#include "framework/content/components/app_component_registry.h"
#include "framework/core/random/random_utils.h"
#include "game/campaign/rooms/drop_calculator.h"
#include "game/characters/stats/stat_utils.h"
#include "game/run/waves/random_enemies.h"
#include "game/run/wormhole/wormhole_room_task.h"

namespace Korvastel::KX::Campaign::Wormhole {

using namespace Battle;
using AppComponents::AppComponentRegistry;
using Battle::Wormhole::WormholeLevelBalance;

WormholeRoomProvider::WormholeRoomProvider(const Battle::Wormhole::WormholeBalance& wormholeBalance, int32_t roomAmount,
                                           IBattleBalanceContainer& battleBalance, std::shared_ptr<Characters::ICharacterSetup> player,
                                           int32_t seed)
    : _wormholeBalance(wormholeBalance), _battleBalance(battleBalance), _player(std::move(player)), _generatorRandom(seed) {
    SetRoomCount(roomAmount);
}

const WormholeLevelBalance& WormholeRoomProvider::LevelOf(int32_t index) const {
    auto& levels = _wormholeBalance.levels;
    auto reached = std::find_if(levels.rbegin(), levels.rend(), [&](auto& level) { return level.level <= index; });
    return reached != levels.rend() ? *reached : levels.at(0);
}

static BattleRoomInfo* PickRoom(const IBattleBalanceContainer& balance, const std::string& poolId, int32_t seed) {
    auto pool = std::ranges::find(balance.GetRoomPools(), poolId, &RoomPoolBalance::id);
    if (pool == balance.GetRoomPools().end()) return nullptr;
    auto picked = Utils::RandomUtils::RandomItem(pool->rooms, seed, &RoomRollBalance::weight);
    return picked ? picked->info : nullptr;
}

// Four draws a room: which one, its seed, its enemies, and their places.
std::shared_ptr<BattleRoomStartParams> WormholeRoomProvider::CreateRoom(int32_t index) {
    auto& level = LevelOf(index);
    auto* roomInfo = PickRoom(_battleBalance, level.roomPoolId, _generatorRandom.Next());
    if (!roomInfo) throw std::logic_error("The pool \"" + level.roomPoolId + "\" has no room.");
    auto room = BattleRoomUtils::CreateStartParams(*roomInfo);
    room->seed = _generatorRandom.Next();
    auto& stats = Stats::StatUtils::Map();
    Stats::StatUtils::IncreaseStatValue(*room->enemyStatContainer, stats.attackDamageInfo, static_cast<float>(level.attack));
    Stats::StatUtils::IncreaseStatValue(*room->enemyStatContainer, stats.healthInfo, static_cast<float>(level.health));
    auto wave = CreateWave(level, *room);
    room->componentStorage.Add(Make<Battle::Wormhole::WormholeRoomTask>(wave, _generatorRandom.Next()), 0);

    BattleBaseDropCalculator drop(level.coins, level.exp);
    drop.AddCharacterBonuses(*_player);
    drop.AddEnemies(*room);
    drop.CreateDrop();
    return room;
}
std::shared_ptr<BattleWaveComponent> WormholeRoomProvider::CreateWave(const WormholeLevelBalance& level,
                                                                      const BattleRoomStartParams& room) {
    auto wave = Make<BattleWaveComponent>();
    wave->delay = 1.5f;
    wave->useSpawnPointEffect = true;
    RandomEnemyGenerator::GeneratorParams params;
    params.enemyPoolId = level.enemyPoolId;
    params.spawnValue = level.spawnValue;
    params.minPowerValue = level.minPowerValue;
    params.maxPowerValue = level.maxPowerValue;
    wave->requests = RandomEnemyGenerator(_battleBalance, params, _generatorRandom.Next()).GenerateEnemies();
    for (auto& request : wave->requests) BattleSpawnUtils::InitializeStats(*request, *room.enemyStatContainer);
    return wave;
}

std::shared_ptr<WormholeRoomProvider> WormholeRoomProviderFactory::CreatRoomProvider(BattleStartParams& battleStartParams,
                                                                                     const std::string& id, int32_t roomCount) {
    auto* wormholes = AppComponentRegistry::Get<Battle::Wormhole::IWormholeBalanceContainer>();
    auto* battleBalance = AppComponentRegistry::Get<IBattleBalanceContainer>();
    const Battle::Wormhole::WormholeBalance* wormhole = nullptr;
    if (wormholes)
        for (auto& known : wormholes->GetWormholes())
            if (!wormhole && known.id == id) wormhole = &known;
    if (!wormhole || !battleBalance) {
        Log::Error("No wormhole balance with id \"{0}\"", id);
        return nullptr;
    }
    auto hasRoom = [&](const WormholeLevelBalance& level) { return PickRoom(*battleBalance, level.roomPoolId, 0) != nullptr; };
    if (wormhole->levels.empty() || !std::ranges::all_of(wormhole->levels, hasRoom)) {
        Log::Error("The wormhole \"{0}\" has a level without rooms.", id);
        return nullptr;
    }
    return Make<WormholeRoomProvider>(*wormhole, roomCount, *battleBalance, battleStartParams.playerParams.characterSetup,
                                      battleStartParams.seed);
}

} // namespace Korvastel::KX::Campaign::Wormhole
