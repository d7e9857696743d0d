#pragma once
#include "engine/object/callback.h"

namespace Korvastel {

// The store's own question how the player likes the game.
class IPlatformReview : public virtual Interface {
public:
    // Shows it, if the store finds that it is time. Calls back when that is over or has failed; what the player did stays with the store.
    virtual void Ask(const Callback<>& over) = 0;
};

} // namespace Korvastel
