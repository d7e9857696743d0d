#pragma once
#include "game/shots/projectiles/base_projectile_helper.h"

namespace Korvastel::KX::Battle {

// One physics step of a shot, on its way through the handlers.
struct ProjectileUpdateData {
    float elapsedTime = 0; // since the shot; seconds
    float deltaTime = 0;
    IProjectile* projectile = nullptr;
    Transform* projectileTransform = nullptr;
    Vector3 currentPosition, newPosition; // before and after the step; movement changes the second
    bool keepAlive = true; // false ends the shot
};

class IProjectileUpdateHandler : public virtual IGameAction {
public:
    virtual void Update(ProjectileUpdateData& updateData) = 0;
};
// Marks those that move the shot: it has a straight one only without another.
class IProjectileMovementComponent : public virtual IProjectileUpdateHandler {};

// Once, when the shot leaves.
struct ShotData {
    IProjectile* projectile = nullptr;
    ProjectileLaunchData* launchData = nullptr;
};
class IProjectileShotHandler : public virtual IGameAction {
public:
    virtual void HandleShot(ShotData& shot) = 0;
};

class ProjectileHelper;
// A part of a launch that wants to know its shot.
class IProjectileInitializeHandler : public virtual Interface {
public:
    virtual void Initialize(IProjectile& projectile, ProjectileHelper& projectileHelper) = 0;
};

// What every kind of shot has inside. Three things happen to its parts: the shot, the steps, the hits.
class ProjectileHelper : public BaseProjectileHelper {
public:
    // In this order.
    void Init(ProjectileSpawnProcess& spawnProcess);
    void AddProjectileComponent(std::shared_ptr<IGameAction> component) {
        int32_t priority = component->priority();
        componentStorage().Add(std::move(component), priority);
    }
    void SetAutoDestroyOnHit() { _autoDestroy = true; } // unless a handler keeps it alive
    void Shot(IProjectile& projectile);

    void Update(IProjectile& projectile);
    // Asks the filters anew: handlers of the hits before it may have changed their minds.
    bool IgnoresHit(const HelperHitData& hit);
    const HelperHitData* GetValidHit() const { return HitHelper::GetValidHit(hits()); }
    ProjectileHitResult Hit(IProjectile& projectile, const HelperHitData& hit);
    // Its end without anybody being hit: explosions and the like happen all the same.
    ProjectileHitResult Detonate(IProjectile& projectile);
private:
    double _startedAt = 0;
    bool _autoDestroy = false;
};

} // namespace Korvastel::KX::Battle
