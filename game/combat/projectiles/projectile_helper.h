#pragma once
#include "game/combat/projectiles/projectile_hit.h"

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

// What every kind of shot has inside: its parts, and the three things that happen to them: the shot, the steps, the hits. It serves one
// shot after another.
class ProjectileHelper {
public:
    const std::string& id() const { return _id; }
    IBattleActor* owner() const { return _owner.get(); }
    CharacterFaction faction() const { return _faction; }
    Components::ComponentStorage& componentStorage() { return _componentStorage; }
    Stats::StatContainer& statContainer() { return *_statContainer; }
    const std::vector<HelperHitData>& hits() const { return _hits; } // of the last cast
    bool destroyed() const { return _destroyed; }

    // In this order.
    void Init(ProjectileSpawnProcess& spawnProcess);
    void AddProjectileComponent(const std::shared_ptr<IGameAction>& component) { _componentStorage.Add(component, component->priority()); }
    void SetAutoDestroyOnHit() { _autoDestroy = true; } // unless a handler keeps it alive
    void Shot(IProjectile& projectile);

    void Update(IProjectile& projectile);
    void FindHits(const HitCastParams& castParams);
    // Asks the filters anew: handlers of the hits before it may have changed their minds.
    bool IgnoresHit(const HelperHitData& hit) const;
    int32_t hitId() const { return _hitId; }
    const HelperHitData* GetValidHit() const { return HitHelper::GetValidHit(_hits); }
    ProjectileHitResult Hit(IProjectile& projectile, const HelperHitData& hit);
    // Its end without anybody being hit: explosions and the like happen all the same.
    ProjectileHitResult Detonate(IProjectile& projectile);
    void Destroy(IProjectile& projectile);
    void Clear();
private:
    std::string _id;
    Kept<IBattleActor> _owner;
    CharacterFaction _faction = CharacterFaction::Player;
    Components::ComponentStorage _componentStorage;
    std::shared_ptr<Stats::StatContainer> _statContainer = Make<Stats::StatContainer>(true);
    HitFilters _initialHitFilters; // that came with the launch
    double _startedAt = 0;
    bool _destroyed = false;
    int32_t _hitId = 0;
    bool _autoDestroy = false;
    std::vector<HelperHitData> _hits;
    uint32_t _life = 0; // changes with each shot: what still runs for the last one notices
};

} // namespace Korvastel::KX::Battle
