#include "game/rewards/items/reward_items_json.h"
#include "game/rewards/items/reward_list_step.h"

namespace Korvastel::KX::Rewards {

void UnknownRewardItem::Apply(AppTransaction& transaction) {
    auto step = Make<ActionQueue::Steps::RewardListStep>();
    step->rewardItems.push_back(CastShared<IRewardItem>(Share()));
    ActionQueue::ActionQueueUtils::PostponeStep(step, transaction);
}

} // namespace Korvastel::KX::Rewards
