#pragma once
#include "engine/object/object.h"

namespace Korvastel::KX::Battle {

// Parts of actors, of shots and of scenes, and phases of behaviour: show developers by lines what they are about. Nothing of a battle depends on it.
class IGizmos : public virtual Interface {
public:
    virtual void OnDrawGizmos(bool isSelected) = 0; // those of the others are faint
};

} // namespace Korvastel::KX::Battle
