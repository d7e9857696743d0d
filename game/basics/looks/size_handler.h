#pragma once
#include "engine/math/vector.h"
#include "engine/object/object.h"

namespace Korvastel::KX::Battle {

// Fits what is seen to the size of something: of the room, of a pool of lava.
class ISizeHandler : public virtual Interface {
public:
    virtual void SetSize(Vector2 size) = 0;
};

} // namespace Korvastel::KX::Battle
