#pragma once
#include "game/app/transactions/app_transaction.h"

namespace Korvastel::KX::Rewards {

using Transactions::AppTransaction;

// Something that the game gives to the player. It waits in the action queue, saved with the player's data, until he has seen it.
class IRewardItem : public virtual Interface {
public:
    // Makes it the player's, as part of the transaction. Called by RewardController::ClaimReward, as everybody else does.
    virtual void Apply(AppTransaction& transaction) = 0;
    // Whether both are the same; asked only with another item of the same class.
    virtual bool IsEqual(const IRewardItem& /*other*/) const { return false; }
    virtual bool isShown() const { return true; } // before it is claimed
    virtual bool isKnown() const { return true; } // not when the content lacks what it gives
};

class ICountableRewardItem : public virtual IRewardItem {
public:
    virtual int32_t GetAmount() const = 0;
    // Takes in what another reward holds, when that is more of the same.
    virtual bool Merge(const IRewardItem& other) = 0;
};

using RewardItems = std::vector<std::shared_ptr<IRewardItem>>;

} // namespace Korvastel::KX::Rewards
