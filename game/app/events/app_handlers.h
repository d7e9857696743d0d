#pragma once
#include "engine/object/object.h"

namespace Korvastel::KX::Transactions { class AppTransaction; }

namespace Korvastel::KX::Start {

// App components that act once, after all modules stand and before the player's data are loaded.
class IAppInitializeHandler : public virtual Interface {
public:
    virtual void HandleInitialize() = 0;
};

// App components that act once a login, on the player's freshly loaded state. What they change is saved with the transaction.
class IAppLoginHandler : public virtual Interface {
public:
    virtual void HandleLoginTransaction(Transactions::AppTransaction& transaction) = 0;
};

// Whether the app is still starting; it shows what is queued when it has loaded.
class IAppLoading : public virtual Interface {
public:
    virtual bool isLoading() const = 0;
};

} // namespace Korvastel::KX::Start

namespace Korvastel::KX::Tutorial {

// Hears, as an app component, that the first battles are over. What it changes is saved with the transaction.
class ITutorialBattleCompleteHandler : public virtual Interface {
public:
    virtual void HandleTutorialComplete(Transactions::AppTransaction& transaction) = 0;
};

} // namespace Korvastel::KX::Tutorial
