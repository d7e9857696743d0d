#pragma once
#include "engine/object/object.h"

namespace Korvastel::KX::Battle {

// Something that must not happen where it was decided: within a physics step, within a hit. It happens at the next frame's start.
class IBattleEvent : public virtual Interface {
public:
    virtual void Start() = 0;
};

} // namespace Korvastel::KX::Battle
