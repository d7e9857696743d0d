#pragma once
#include "game/rewards/crates/crate_controller.h"
#include "game/rewards/items/reward_list_step.h"

namespace Korvastel::KX::Crates {

// Of a queued crate only the look is saved: what is in it has been drawn.
struct QueuedCrateReceipt {
    std::shared_ptr<CrateReceipt> receipt = Make<CrateReceipt>();
};

} // namespace Korvastel::KX::Crates

namespace Korvastel::KX::ActionQueue::Steps {

// Opens one crate, shows what is in it, and then gives that. Its rewards were drawn when the crate was granted.
class OpenCrateStep : public Object, public virtual IActionQueueStep, public virtual Rewards::IRewardStep {
public:
    Crates::QueuedCrateReceipt crate;
    Rewards::RewardItems rewardItems;
    std::string shopItemId; // empty when it wasn't bought
    int32_t crateIndex = 0, crateAmount = 0; // the third of five; both 0 for one alone
    const Rewards::RewardItems& GetRewardItems() const override { return rewardItems; }
    void Start(const Callback<>& callback) override;
    void Clear() override;
    void Complete(AppTransaction& transaction) override;
private:
    std::shared_ptr<Crates::CrateResult> CreateResult() const;
    void ShowNext(const std::shared_ptr<Crates::CrateResult>& result, size_t index, const Callback<>& callback);
    bool _isWorking = false;
    uint32_t _shown = 0; // counts: a late answer of an abandoned screen is none
};

} // namespace Korvastel::KX::ActionQueue::Steps
