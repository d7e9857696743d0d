#pragma once
#include "framework/content/components/base_app_component.h"
#include "game/campaign/balance/campaign_balance.h"

namespace Korvastel::KX::Campaign {

// The map of stages.
class CampaignController : public BaseAppComponent {
public:
    const CampaignStageBalance* selectedStage() const; // so far the first one
    void StartStageBattle(const std::string& stageId);
private:
    bool _isStarting = false;
};

// On a button: into the battle of the selected stage.
class StartCampaignBattleButton : public Component {
public:
    void StartBattle();
};

} // namespace Korvastel::KX::Campaign
