#pragma once
#include "game/app/action_queue/action_queue.h"

namespace Korvastel::KX::ActionQueue::Steps {

// Shows that the way to a stage is open.
class CampaignStageUnlockStep : public Object, public virtual IActionQueueStep {
public:
    CampaignStageUnlockStep() = default;
    explicit CampaignStageUnlockStep(std::string id) : stageId(std::move(id)) {}
    std::string stageId;
    void Start(const Callback<>& callback) override;
    void Clear() override;
    void Complete(AppTransaction&) override {}
private:
    bool _isWorking = false; // its form is open
};

} // namespace Korvastel::KX::ActionQueue::Steps
