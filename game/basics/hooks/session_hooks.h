#pragma once
#include "engine/object/callback.h"

namespace Korvastel::KX::Transactions {
class AppTransaction;
}
namespace Korvastel::KX::Battle::Result {
class BattleSessionResult;
}

namespace Korvastel::KX::Battle {

class BattleSession;
using Result::BattleSessionResult;

// One kind of battle start. Calls back with whether the battle has begun.
class IBattleRequest : public virtual Interface {
public:
    virtual void StartBattle(Transactions::AppTransaction& transaction, const Callback<bool>& callback) = 0;
};

// Services of the app and of the battle, then parts of the session: once, before the first room.
class IBattleInitializer : public virtual Interface {
public:
    virtual void InitializeBattle(BattleSession& session) = 0;
};
// Parts of the session: completes the record when the battle ends.
class IBattleSessionResultHandler : public virtual Interface {
public:
    virtual void HandleResult(BattleSessionResult& result) = 0;
};
// The first among the parts of the session leads out of it.
class IBattleExit : public virtual Interface {
public:
    virtual void Exit(BattleSession& session) = 0;
};
// Services: when the battle is left.
class IBattleCleaner : public virtual Interface {
public:
    virtual void Clear(BattleSession& session) = 0;
};

} // namespace Korvastel::KX::Battle
