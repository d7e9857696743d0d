#include "game/rewards/items/reward_list_step.h"
#include "game/rewards/items/reward_controller.h"
#include "game/rewards/items/reward_items_json.h"

namespace Korvastel::KX::ActionQueue::Steps {

using Rewards::RewardController;

Rewards::RewardItems RewardListStep::TakeSmallChange() {
    _isChangeShown = true;
    auto items = rewardItems;
    return RewardController::TakeSmallChange(items);
}
void RewardListStep::Start(const Callback<>& callback) {
    auto* controller = AppComponentRegistry::Get<RewardController>();
    if (!controller) return callback();
    _isWorking = true;
    auto shown = rewardItems;
    if (_isChangeShown) RewardController::TakeSmallChange(shown);
    controller->ShowRewards(shown, [self = Ref(this), callback] {
        if (self) self->_isWorking = false;
        callback();
    });
}
void RewardListStep::Clear() {
    if (!std::exchange(_isWorking, false)) return;
    if (auto* controller = AppComponentRegistry::Get<RewardController>()) controller->StopShowing();
}
void RewardListStep::Complete(AppTransaction& transaction) {
    if (!skipClaim && !RewardController::ClaimRewards(rewardItems, transaction))
        ActionQueueUtils::PostponeStep(Korvastel::Share(*this), transaction);
}

RewardListStep& RewardListStep::Queue(Rewards::RewardItems rewards, AppTransaction& transaction, std::shared_ptr<IActionQueueStep> before,
                                      ActionQueueItemContext context) {
    Transactions::AppTransactionUtils::AddRewardSource(transaction, rewards);
    return Add(std::move(rewards), transaction, std::move(before), std::move(context));
}
RewardListStep& RewardListStep::Add(Rewards::RewardItems rewards, AppTransaction& transaction, std::shared_ptr<IActionQueueStep> before,
                                    ActionQueueItemContext context) {
    auto step = Make<RewardListStep>();
    step->rewardItems = std::move(rewards);
    std::vector<std::shared_ptr<IActionQueueStep>> steps{step};
    if (before) steps.insert(steps.begin(), std::move(before));
    ActionQueueUtils::QueueSteps(std::move(steps), transaction, std::move(context));
    return *step;
}

KORVASTEL_JSON(RewardListStep) {
    json.Name("rewards");
    json.Key("skipClaim", &RewardListStep::skipClaim);
    json.Key("rewards", &RewardListStep::rewardItems);
}

KORVASTEL_TYPE(RewardListStep, "Korvastel.KX") {}

} // namespace Korvastel::KX::ActionQueue::Steps
