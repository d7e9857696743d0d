#pragma once
#include "game/combat/hits/handlers/hit_modifier.h"

namespace Korvastel::KX::Battle {

// Pushes characters along the hit, with the attack impulse of what hit them.
class HitHandlerImpulse : public Object, public virtual IHitHandler {
public:
    explicit HitHandlerImpulse(float force = 1) : force(force) {}
    float force;
    int32_t priority() const override { return ProjectileActionPriority::Middle; }
    void HandleHit(HitData& hit) override;
};

class HitImpulseModifierInfo : public HitModifierInfo {
public:
    float force = 1;
    std::shared_ptr<IHitHandler> CreateHandler(IBattleActor*) override { return Make<HitHandlerImpulse>(force); }
};

} // namespace Korvastel::KX::Battle
