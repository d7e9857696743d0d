#pragma once
#include "game/combat/projectiles/kinds/simple_projectile.h"

namespace Korvastel::KX::Battle {

// Flies, and ends where it hits, unless a hit handler lets it go on.
class BaseRaycastProjectile : public SimpleProjectile {
protected:
    void OnSimpleInitialize(ProjectileLaunchData& launchData) override;
    virtual void SetupComponents(ProjectileLaunchData& launchData); // a straight flight, unless the launch brought another movement
    void AddFlight(); // hits, and what else every flight needs
};

class RaycastProjectile : public BaseRaycastProjectile {};

// Turns a shot back, for whoever reflects it.
class ProjectileReflectComponent : public Object, public virtual IGameAction {
public:
    int32_t priority() const override { return 0; }
    void Reflect(ProjectileHitData& hitData, IBattleActor& newOwner);
};

} // namespace Korvastel::KX::Battle
