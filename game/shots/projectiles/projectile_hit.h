#pragma once
#include "game/shots/projectiles/hit_helper.h"
#include "game/shots/projectiles/projectile.h"

namespace Korvastel::KX::Battle {

class ProjectileHitData : public HitData {
public:
    Ref<IProjectile> projectile;
    bool keepAlive = false; // a handler that sets it lets the shot fly on
};

struct ProjectileHitResult {
    bool ignoreHit = false; // it was called off
    bool keepAlive = false;
};

class IProjectileHitHandler : public virtual IGameAction {
public:
    virtual void HandleHit(ProjectileHitData& hit) = 0;
};

// Before the handlers: may change the hit, or call it off. Parts of the shot, and of whom it hits.
class IProjectileHitPreModifier : public virtual Interface {
public:
    virtual void Modify(ProjectileHitData& hitData, bool& ignoreHit) = 0;
};

// Swallows shots: their hits on its object reach nobody.
class ProjectileAbsorber : public Component {
public:
    Ref<IBattleActor> owner;
};

namespace HitUtils {
// Handlers of any hit, as part of a shot.
std::shared_ptr<IProjectileHitHandler> ToProjectileHitHandler(std::shared_ptr<IHitHandler> handler);
} // namespace HitUtils

} // namespace Korvastel::KX::Battle
