#pragma once
#include "game/collection/masteries/mastery_info.h"
#include "game/rewards/items/reward_item.h"

namespace Korvastel::KX::Rewards {

using Masteries::MasteryInfo;

// Blueprints of one mastery.
class MasteryRewardItem : public Object, public virtual ICountableRewardItem {
public:
    MasteryInfo* masteryInfo = nullptr;
    int32_t amount = 0;
    int32_t GetAmount() const override { return amount; }
    bool isKnown() const override { return masteryInfo; }
    void Apply(AppTransaction& transaction) override;
    bool IsEqual(const IRewardItem& other) const override;
    bool Merge(const IRewardItem& other) override;
};

} // namespace Korvastel::KX::Rewards
