#include "game/campaign/balance/campaign_balance.h"
#include "framework/content/factory/json_table.h"
#include "game/campaign/requests/campaign_request.h"

namespace Korvastel::KX::Campaign {

const CampaignStageBalance* ICampaignBalanceContainer::FindStage(const std::string& stageId) const {
    auto& stages = GetStages();
    auto found = std::ranges::find(stages, stageId, &CampaignStageBalance::id);
    return found == stages.end() ? nullptr : &*found;
}

void CampaignBalanceContainer::Reload(const HashPtr& data) {
    Factory::Json::JsonTables::Read(*this, data);
    std::ranges::stable_sort(_stages, {}, &CampaignStageBalance::index);
}

KORVASTEL_JSON(CampaignRoomPoolBalance) {
    json.Key("poolId", &CampaignRoomPoolBalance::poolId).Needed();
    json.Key("roomAmount", &CampaignRoomPoolBalance::roomAmount).Needed();
    json.Key("enemyStats", &CampaignRoomPoolBalance::enemyStats);
}
KORVASTEL_JSON(CampaignStageBalance) {
    json.Key("info", &CampaignStageBalance::id).Needed();
    json.Key("battleType", &CampaignStageBalance::battleTypeInfo);
    json.Key("available", &CampaignStageBalance::available);
    json.Key("hidden", &CampaignStageBalance::hidden);
    json.Key("index", &CampaignStageBalance::index);
    json.Key("prev", &CampaignStageBalance::prev);
    json.Key("price", &CampaignStageBalance::price);
    json.Key("profileExp", &CampaignStageBalance::profileExp);
    json.Key("perkPool", &CampaignStageBalance::perkPoolId);
    json.Key("battleModifiers", &CampaignStageBalance::battleStartParamsModifiers);
    json.Key("roomPools", &CampaignStageBalance::roomPools);
    json.Key("coins", &CampaignStageBalance::coinsDrop);
    json.Key("exp", &CampaignStageBalance::expDrop);
}
KORVASTEL_JSON(CampaignBalanceContainer) { json.Key("stages", &CampaignBalanceContainer::_stages); }

static const DB::TextCheck section("Data", &Factory::Json::CheckText<CampaignBalanceContainer>, "campaign");

KORVASTEL_TYPE(CampaignStageInfo, "Korvastel.KX") {}
KORVASTEL_TYPE(CampaignBalanceContainer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Campaign
namespace Korvastel::KX::Characters {

KORVASTEL_JSON(CharacterBaseStat) {
    json.Key("statInfo", &CharacterBaseStat::statInfo).Needed();
    json.Key("value", &CharacterBaseStat::value);
}

} // namespace Korvastel::KX::Characters
