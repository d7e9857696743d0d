#include "framework/content/components/app_component_registry.h"
#include "game/campaign/stages/stage_factories.h"
#include "game/run/arena/arena_balance.h"

namespace Korvastel::KX::Campaign {

class ArenaStageFactory : public StageFactory<ArenaStage> {
    void SetTypeBalance(ArenaStage& stage, const ICampaignBalanceContainer&) override {
        auto* arena = AppComponents::AppComponentRegistry::Find<Battle::Arena::IBattleArenaBalance>();
        if (!arena) return;
        stage.checkpointRoomAmount = arena->GetCheckpointRooms();
        stage.levelUpRoomAmount = arena->GetPerkLevelUpRooms();
        for (auto& checkpoint : arena->GetCheckpoints()) stage.milestoneBlueprints.push_back({checkpoint.rewardId, checkpoint.rewardItems});
    }
};

KORVASTEL_TYPE(ArenaStageFactory, "Korvastel.KX") {}

} // namespace Korvastel::KX::Campaign
