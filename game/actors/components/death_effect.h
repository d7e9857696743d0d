#pragma once
#include "game/actors/actors/actor_hooks.h"

namespace Korvastel::KX::Battle {

// What is seen of a death: an effect, and a body that shrinks and goes. Seconds.
class CharacterDeathEffectComponent : public ActorComponent, public virtual IDeathHandler {
public:
    Ref<SceneObject> deathEffectTemplate;
    float deathLength = 0; // of the shrinking
    float destroyDelay = 1;
    void Death() override;
};

} // namespace Korvastel::KX::Battle
