#pragma once
#include "engine/math/rect.h"
#include "game/actors/actors/actor_hooks.h"
#include "game/basics/tools/gizmos.h"

namespace Korvastel::KX::Battle {

// How large an actor looked when he came: hits are placed at a height on him.
class ActorBoundsComponent : public ActorComponent, public virtual IGizmos {
public:
    Ref<SceneObject> root; // what is measured; otherwise the whole actor
    const Bounds& bounds() const { return _bounds; } // its centre is relative to the actor's position
    void Calculate();
    void OnDrawGizmos(bool isSelected) override;
private:
    Bounds _bounds;
};

} // namespace Korvastel::KX::Battle
