#include "engine/app/log.h"
#include "framework/content/components/app_component_registry.h"
#include "framework/core/random/random_utils.h"
#include "framework/core/random/seeded_random.h"
#include "game/actors/stats/stat_utils.h"
#include "game/battle/balance/battle_balance.h"
#include "game/battle/session/battle_request_utils.h"
#include "game/battle/waves/battle_wave.h"
#include "game/campaign/balance/campaign_balance.h"
#include "game/campaign/requests/campaign_request.h"
#include "game/campaign/requests/enemy_coins.h"

namespace Korvastel::KX::Campaign {

using namespace Battle;
using AppComponents::AppComponentRegistry;

namespace {

// A fixed number of rooms, drawn from the stage's pools with the battle's seed.
class DefaultCampaignBattleRequest final : public Object, public virtual ICampaignBattleRequest {
public:
    explicit DefaultCampaignBattleRequest(const std::string& stageId) : _stageId(stageId) {}
    const std::string& stageId() const override { return _stageId; }
    void AddModifier(std::shared_ptr<IBattleStartParamsModifier> modifier) override { _modifiers.push_back(std::move(modifier)); }

    void StartBattle(Transactions::AppTransaction&, const Callback<bool>& callback) override {
        auto* balance = AppComponentRegistry::Get<ICampaignBalanceContainer>();
        auto* stage = balance ? balance->FindStage(_stageId) : nullptr;
        auto params = BattleRequestUtils::CreateDefaultStartParams();
        params->contextItem = _stageId;
        auto rooms = stage ? GenerateRooms(*stage, params->seed) : std::vector<std::shared_ptr<BattleRoomStartParams>>();
        if (rooms.empty()) {
            Log::Error("No rooms for {0}", _stageId);
            return callback(false);
        }
        params->roomProvider = Make<ListRoomProvider>(rooms);
        params->AddComponent(Make<EnemyCoins>(stage->coinsDrop, rooms), 0);
        for (auto& modifier : BattleRequestUtils::CreateStandardModifiers()) modifier->Apply(*params);
        for (auto* modifier : stage->battleStartParamsModifiers) modifier->Apply(*params);
        for (auto& modifier : _modifiers) modifier->Apply(*params);
        BattleRequestUtils::StartBattle(params, callback);
    }
private:
    // Two draws a room: which one, and its seed.
    static std::vector<std::shared_ptr<BattleRoomStartParams>> GenerateRooms(const CampaignStageBalance& stage, int32_t seed) {
        SeededRandom random(seed);
        std::vector<std::shared_ptr<BattleRoomStartParams>> rooms;
        std::vector<BattleRoomInfo*> taken;
        auto* battleBalance = AppComponentRegistry::Get<IBattleBalanceContainer>();
        if (!battleBalance) return rooms;
        for (auto& stagePool : stage.roomPools) {
            auto& pools = battleBalance->GetRoomPools();
            auto pool = std::ranges::find(pools, stagePool.poolId, &RoomPoolBalance::id);
            for (int32_t i = 0; i < stagePool.roomAmount; ++i) {
                std::vector<BattleRoomInfo*> candidates;
                if (pool != pools.end())
                    for (auto& room : pool->rooms)
                        if (room.info && std::ranges::find(taken, room.info) == taken.end()) candidates.push_back(room.info);
                if (candidates.empty()) {
                    Log::Warning("No more unique rooms in stage {0} pool \"{1}\"", stage.id, stagePool.poolId);
                    continue;
                }
                taken.push_back(Utils::RandomUtils::RandomItem(candidates, random.Next()));
                rooms.push_back(CreateRoom(*taken.back(), stagePool, random.Next()));
            }
        }
        return rooms;
    }
    static std::shared_ptr<BattleRoomStartParams> CreateRoom(BattleRoomInfo& info, const CampaignRoomPoolBalance& pool, int32_t seed) {
        auto room = BattleRoomUtils::CreateStartParams(info);
        room->seed = seed;
        for (auto& stat : pool.enemyStats) Stats::StatUtils::IncreaseStatValue(*room->enemyStatContainer, stat.statInfo, stat.value);
        info.Initialize(*room, seed);
        for (auto* source : room->componentStorage.GetComponents<IEnemySource>())
            for (auto& request : source->enemies()) BattleSpawnUtils::InitializeStats(*request, *room->enemyStatContainer);
        return room;
    }
    std::string _stageId;
    std::vector<std::shared_ptr<IBattleStartParamsModifier>> _modifiers;
};

} // namespace

class DefaultCampaignBattleTypeInfo : public CampaignBattleTypeInfo {
public:
    std::shared_ptr<ICampaignBattleRequest> CreateRequest(const std::string& stageId) override {
        return Make<DefaultCampaignBattleRequest>(stageId);
    }
};

KORVASTEL_TYPE(DefaultCampaignBattleTypeInfo, "Korvastel.KX") {}

} // namespace Korvastel::KX::Campaign
