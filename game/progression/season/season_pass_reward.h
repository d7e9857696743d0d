#pragma once
#include "game/rewards/items/reward_item.h"

namespace Korvastel::KX::Rewards {

// The pass of the season that runs.
class BattlePassRewardItem : public Object, public virtual IRewardItem {
public:
    void Apply(AppTransaction& transaction) override;
};

} // namespace Korvastel::KX::Rewards
