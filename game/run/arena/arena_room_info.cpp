#include "engine/value/nearest_name.h"
#include "framework/content/components/app_component_registry.h"
#include "framework/content/database/db_utils.h"
#include "framework/content/database/own_checks.h"
#include "framework/core/json/json_values_utils.h"
#include "framework/core/random/random_utils.h"
#include "game/app/storage/balance_controller.h"
#include "game/run/arena/arena_task.h"
#include "game/run/waves/random_enemies.h"

// How authors turn a room into a fight in waves.
namespace Korvastel::KX::Battle::Arena {

using AppComponents::AppComponentRegistry;
using Korvastel::Json::JsonValuesUtils;
using Utils::RandomUtils;

struct ArenaWavePoint {
    std::string enemyPoolId;
    Vector2 position; // tile
};

// One formation. Each wave uses one of those that the room has, at random.
class BattleRoomArenaWaveComponentInfo : public BattleRoomComponentInfo {
public:
    std::vector<ArenaWavePoint> points;
};

static void AddArena(BattleRoomStartParams& params, std::shared_ptr<IArenaWaveProvider> waves, float maxDuration, float spawnDelay) {
    auto arena = Make<BattleArenaComponent>();
    arena->waveMaxDuration = maxDuration;
    arena->waveSpawnDelay = spawnDelay;
    arena->waveProvider = std::move(waves);
    params.componentStorage.Add(arena, 0);
}

class BattleRoomArenaComponentInfo : public BattleRoomComponentInfo, public virtual IRoomParamsInitializer {
public:
    int32_t waveAmount = 6;
    float waveMaxDuration = 15, waveSpawnDelay = 2;

    void Initialize(BattleRoomStartParams& roomStartParams, int32_t seed) override {
        auto waves = Make<SimpleArenaWaveProvider>();
        AddWaves(*waves, seed);
        AddArena(roomStartParams, waves, waveMaxDuration, waveSpawnDelay);
    }
private:
    void AddWaves(ArenaBaseWaveProvider& waves, int32_t seed) const {
        std::vector<BattleRoomArenaWaveComponentInfo*> layouts;
        for (auto* component : roomInfo->components())
            if (auto* layout = Cast<BattleRoomArenaWaveComponentInfo>(component)) layouts.push_back(layout);
        if (layouts.empty()) throw std::invalid_argument(Format("{0} has no waves", roomInfo->name()));
        SeededRandom random(seed);
        for (int32_t wave = 0; wave < waveAmount; ++wave) {
            auto* layout = RandomUtils::RandomItem(layouts, random.Next());
            std::vector<std::shared_ptr<CharacterSpawnRequest>> enemies;
            for (auto& point : layout->points)
                if (auto enemy = CreateEnemy(point, random)) enemies.push_back(std::move(enemy));
            waves.AddWave(enemies, random.Next());
        }
    }
    std::shared_ptr<CharacterSpawnRequest> CreateEnemy(const ArenaWavePoint& point, SeededRandom& random) const {
        auto& pools = AppComponentRegistry::Get<IBattleBalanceContainer>()->GetEnemyPools();
        auto pool = std::ranges::find(pools, point.enemyPoolId, &EnemyPoolBalance::id);
        if (pool == pools.end())
            throw std::invalid_argument(Format("Unknown enemy pool \"{0}\" in {1}", point.enemyPoolId, roomInfo->name()));
        auto* character = pool->RollEnemy(random.Next());
        if (!character) return nullptr;
        auto request = Make<CharacterSpawnRequest>();
        request->category = CharacterCategory::Enemy;
        request->faction = CharacterFaction::Opponent;
        request->characterSetup = Make<Characters::CompleteCharacter>(character);
        request->spawnPoint = point.position + Vector2(0.5f, 0.5f);
        return request;
    }
};

class BattleRoomRandomArenaComponentInfo : public BattleRoomComponentInfo, public virtual IRoomParamsInitializer {
public:
    std::string enemyPoolId;
    int32_t waveAmount = 6;
    float waveMaxDuration = 15, waveSpawnDelay = 2, spawnValue = 10;

    void Initialize(BattleRoomStartParams& roomStartParams, int32_t seed) override {
        auto params = GetGeneratorParams(roomStartParams);
        params->enemyPoolId = enemyPoolId;
        auto waves = Make<RandomArenaWaveProvider>();
        SeededRandom random(seed);
        for (int32_t wave = 0; wave < waveAmount; ++wave) {
            auto enemies =
                RandomEnemyGenerator(*AppComponentRegistry::Get<IBattleBalanceContainer>(), *params, random.Next()).GenerateEnemies();
            waves->AddWave(enemies, random.Next());
        }
        AddArena(roomStartParams, waves, waveMaxDuration, waveSpawnDelay);
    }
private:
    // The code that creates the rooms may have set budget and power.
    std::shared_ptr<RandomEnemyGenerator::GeneratorParams> GetGeneratorParams(BattleRoomStartParams& roomStartParams) const {
        if (auto* known = roomStartParams.componentStorage.Get<RandomEnemyGenerator::GeneratorParams>()) return Korvastel::Share(*known);
        auto params = Make<RandomEnemyGenerator::GeneratorParams>();
        params->spawnValue = spawnValue;
        params->maxPowerValue = 2147483648.f;
        return params;
    }
};

static void CheckPool(const std::string& poolId, const char* part, const DB::TellMistake& tell) {
    NearestName nearest(poolId);
    for (auto* source : DB::DBList::GetItems<LocalBalanceSource>()) {
        auto* text = DB::DBUtils::Load<TextAsset>(source, "Data");
        auto battle = text ? JsonValuesUtils::GetChild(Korvastel::Json::Hash::FromString(text->text), "battle") : nullptr;
        if (!battle) continue;
        for (HashPtr pool : JsonValuesUtils::GetChildren(battle, "enemyPools")) {
            std::string id = JsonValuesUtils::GetString(pool, "id");
            if (id == poolId) return;
            nearest.Add(id);
        }
    }
    tell(part, "the balance has no enemy pool \"" + poolId + '"' + nearest.hint());
}
static const DB::ObjectCheck drawn(+[](BattleRoomRandomArenaComponentInfo& info, const DB::TellMistake& tell) {
    CheckPool(info.enemyPoolId, "enemyPoolId", tell);
});
static const DB::ObjectCheck authored(+[](BattleRoomArenaWaveComponentInfo& info, const DB::TellMistake& tell) {
    for (size_t i = 0; i < info.points.size(); ++i) CheckPool(info.points[i].enemyPoolId, Format("points[{0}]", i).c_str(), tell);
});

KORVASTEL_TYPE(ArenaWavePoint, "Korvastel.KX") {
    type.Field("enemyPoolId", &ArenaWavePoint::enemyPoolId).NotEmpty();
    type.Field("position", &ArenaWavePoint::position);
}
KORVASTEL_TYPE(BattleRoomArenaWaveComponentInfo, "Korvastel.KX") { type.Field("points", &BattleRoomArenaWaveComponentInfo::points); }
KORVASTEL_TYPE(BattleRoomArenaComponentInfo, "Korvastel.KX") {
    type.Field("waveAmount", &BattleRoomArenaComponentInfo::waveAmount);
    type.Field("waveMaxDuration", &BattleRoomArenaComponentInfo::waveMaxDuration);
    type.Field("waveSpawnDelay", &BattleRoomArenaComponentInfo::waveSpawnDelay);
}
KORVASTEL_TYPE(BattleRoomRandomArenaComponentInfo, "Korvastel.KX") {
    type.Field("enemyPoolId", &BattleRoomRandomArenaComponentInfo::enemyPoolId).NotEmpty();
    type.Field("waveAmount", &BattleRoomRandomArenaComponentInfo::waveAmount);
    type.Field("waveMaxDuration", &BattleRoomRandomArenaComponentInfo::waveMaxDuration);
    type.Field("waveSpawnDelay", &BattleRoomRandomArenaComponentInfo::waveSpawnDelay);
    type.Field("spawnValue", &BattleRoomRandomArenaComponentInfo::spawnValue);
}

} // namespace Korvastel::KX::Battle::Arena
