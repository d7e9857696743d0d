#pragma once
#include "game/app/transactions/app_transaction.h"

namespace Korvastel::KX::Battle::Result {

// How a battle ended.
class BattleSessionResult : public Object {
public:
    bool isCompleted = false, isGiveUp = false, isPlayerDead = false;
};

// A component of the session that turns its result into changes of the player's state.
class IBattleSessionResultTransactionHandler : public virtual Interface {
public:
    virtual void HandleResult(BattleSessionResult& result, Transactions::AppTransaction& transaction) = 0;
};

} // namespace Korvastel::KX::Battle::Result
