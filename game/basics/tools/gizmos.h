#pragma once
#include "engine/object/object.h"

namespace Korvastel::KX::Battle {

// Parts of actors, shots and scenes, and phases of behaviour: show developers by lines what they are about. Nothing depends on it.
class IGizmos : public virtual Interface {
public:
    virtual void OnDrawGizmos(bool isSelected) = 0; // those of the others are faint
};

} // namespace Korvastel::KX::Battle
