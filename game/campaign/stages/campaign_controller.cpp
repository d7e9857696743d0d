#include "game/campaign/stages/campaign_controller.h"
#include "game/battle/session/battle_request_utils.h"
#include "game/campaign/requests/campaign_request.h"

namespace Korvastel::KX::Campaign {

const CampaignStageBalance* CampaignController::selectedStage() const {
    auto* balance = AppComponentRegistry::Get<ICampaignBalanceContainer>();
    if (!balance) return nullptr;
    for (auto& stage : balance->GetStages())
        if (stage.available && !stage.hidden) return &stage;
    return nullptr;
}

// Who touches twice starts one battle.
void CampaignController::StartStageBattle(const std::string& stageId) {
    if (std::exchange(_isStarting, true)) return;
    auto request = Make<CampaignBattleStartRequest>(stageId);
    auto transaction = Battle::BattleRequestUtils::CreateBattleStartTransaction(stageId);
    request->StartBattle(*transaction, [self = Ref(this), transaction](bool started) {
        if (self) self->_isStarting = false;
        if (started) transaction->Complete();
    });
}

void StartCampaignBattleButton::StartBattle() {
    auto* campaign = AppComponentRegistry::Get<CampaignController>();
    if (auto* stage = campaign ? campaign->selectedStage() : nullptr) campaign->StartStageBattle(stage->id);
}

KORVASTEL_TYPE(CampaignController, "Korvastel.KX") {}
KORVASTEL_TYPE(StartCampaignBattleButton, "Korvastel.KX") { type.Method("StartBattle", &StartCampaignBattleButton::StartBattle); }

} // namespace Korvastel::KX::Campaign
