#include "framework/content/components/app_component_registry.h"
#include "game/campaign/results/battle_progress.h"
#include "game/campaign/results/campaign_result.h"
#include "game/campaign/stages/campaign_balance.h"
#include "game/campaign/stages/campaign_request.h"
#include "game/campaign/wormhole/wormhole_rooms.h"

namespace Korvastel::KX::Campaign::Wormhole {

using namespace Battle;

namespace {

// The wormhole that has the stage's name.
class WormholeCampaignBattleRequest final : public BaseCampaignBattleRequest {
public:
    using BaseCampaignBattleRequest::BaseCampaignBattleRequest;
protected:
    std::shared_ptr<IBattleRoomProvider> CreateRoomProvider(BattleStartParams& params) override {
        auto* balance = AppComponents::AppComponentRegistry::Get<ICampaignBalanceContainer>();
        auto* stage = balance ? balance->GetDefaultStageTypeBalance(stageId()) : nullptr;
        _roomCount = stage ? stage->roomAmount : 1;
        return WormholeRoomProviderFactory::CreatRoomProvider(params, stageId(), _roomCount);
    }
    void AddComponents(BattleStartParams& params) override {
        params.AddComponent(Make<BattleResultCampaignHandler>(stageId(), 0), -10);
        params.AddComponent(Make<DefaultBattleProgressResultInitializer>(stageId(), _roomCount), 0);
    }
private:
    int32_t _roomCount = 0;
};

} // namespace

class WormholeCampaignBattleTypeInfo : public CampaignBattleTypeInfo {
public:
    std::shared_ptr<ICampaignBattleRequest> CreateRequest(const std::string& stageId) override {
        return Make<WormholeCampaignBattleRequest>(stageId);
    }
};

KORVASTEL_TYPE(WormholeCampaignBattleTypeInfo, "Korvastel.KX") {}

} // namespace Korvastel::KX::Campaign::Wormhole
