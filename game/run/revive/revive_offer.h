#pragma once
#include "engine/object/callback.h"

namespace Korvastel::KX::Battle {

// A service of the battle: asks the player after his death whether he goes on. It answers once, maybe much later.
class IReviveOffer : public virtual Interface {
public:
    virtual void AskForRevive(const Callback<bool>& callback) = 0;
};

} // namespace Korvastel::KX::Battle
