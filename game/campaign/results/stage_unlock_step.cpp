#include "game/campaign/results/stage_unlock_step.h"
#include "framework/content/factory/json_table.h"
#include "game/campaign/stages/campaign_controller.h"

namespace Korvastel::KX::ActionQueue::Steps {

using Campaign::CampaignController;

void CampaignStageUnlockStep::Start(const Callback<>& callback) {
    auto* campaign = AppComponentRegistry::Get<CampaignController>();
    if (!campaign) return callback();
    _isWorking = true;
    campaign->ShowStageUnlock(campaign->FindStage(stageId), [self = Ref(this), callback] {
        if (self) self->_isWorking = false;
        callback();
    });
}
void CampaignStageUnlockStep::Clear() {
    if (!std::exchange(_isWorking, false)) return;
    if (auto* campaign = AppComponentRegistry::Get<CampaignController>()) campaign->HideStageUnlock();
}

KORVASTEL_JSON(CampaignStageUnlockStep) {
    json.Name("stageUnlock");
    json.Key("stage", &CampaignStageUnlockStep::stageId);
}
KORVASTEL_TYPE(CampaignStageUnlockStep, "Korvastel.KX") {}

} // namespace Korvastel::KX::ActionQueue::Steps
