#pragma once
#include "engine/math/vector.h"
#include "engine/object/object.h"

namespace Korvastel::KX::Battle {

// Draws a beam of straight pieces in the world.
class ILaserRenderer : public virtual Interface {
public:
    virtual void Clear() = 0;
    virtual void AddLine(Vector3 from, Vector3 to) = 0; // starts where the last one ended
    virtual void SetScale(float scale) = 0;
    virtual void Hide(float time) = 0; // seconds
};

} // namespace Korvastel::KX::Battle
