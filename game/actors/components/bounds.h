#pragma once
#include "engine/math/rect.h"
#include "game/actors/actors/actor_hooks.h"

namespace Korvastel::KX::Battle {

// How large an actor looked when he came: hits are placed at a height on him.
class ActorBoundsComponent : public ActorComponent {
public:
    Ref<SceneObject> root; // what is measured; otherwise the whole actor
    const Bounds& bounds() const { return _bounds; } // its centre is relative to the actor's position
    void Calculate();
private:
    Bounds _bounds;
};

} // namespace Korvastel::KX::Battle
