#pragma once
#include "game/app/action_queue/action_queue.h"
#include "game/market/offers/offer_items.h"
#include "game/profile/action_list/action_locks.h"

namespace Korvastel::KX::ActionQueue::Steps {

// Shows an offer.
class OpenSpecialOfferStep : public Object, public virtual IActionQueueStep {
public:
    std::string shopItemId;
    void Start(const Callback<>& callback) override;
    void Clear() override;
    void Complete(AppTransaction&) override {}

    static void Queue(const std::string& shopItemId, AppTransaction& transaction);
private:
    bool _isWorking = false;
};

} // namespace Korvastel::KX::ActionQueue::Steps

namespace Korvastel::KX::ActionList::Items {

// Shows an offer later, unless the player has bought it by then.
class OpenSpecialOfferActionItem : public Object, public virtual IActionListItem, public virtual IBattleSessionResultTransactionHandler {
public:
    std::string shopItemId;
    std::vector<std::shared_ptr<IActionLockItem>> lockItems;
    bool done() const override {
        return std::ranges::none_of(lockItems, [](auto& lock) { return lock && lock->isLocked(); });
    }
    void Enable() override {}
    void Disable() override {}
    int32_t GetStateHashcode() const override;
    void Complete(AppTransaction& transaction) override;
    void HandleResult(BattleSessionResult& result, AppTransaction& transaction) override;
};

} // namespace Korvastel::KX::ActionList::Items
