#include "engine/scene/guard.h"
#include "game/actors/actors/actor_utils.h"
#include "game/basics/tools/battle_math_utils.h"
#include "game/characters/stats/stat_utils.h"
#include "game/combat/shot_parts/kinds/simple_projectile.h"
#include "game/combat/shot_parts/template_visuals.h"
#include "game/combat/shot_parts/updates/core_updates.h"
#include "game/shots/projectiles/hit_manager.h"

namespace Korvastel::KX::Battle {

// Keeps the shot at the point where it was launched, and turns it with that point.
class ProjectileAnchorComponent : public Object, public virtual IProjectileUpdateHandler {
public:
    Ref<Transform> point;
    Vector3 localPosition;
    float localAngle = 0; // degrees from the launch's direction to the point's
    static std::shared_ptr<ProjectileAnchorComponent> Create(const ProjectileLaunchData& launchData) {
        auto anchor = Make<ProjectileAnchorComponent>();
        anchor->point = launchData.point;
        if (!anchor->point) return anchor;
        anchor->localPosition = anchor->point->ToLocal(launchData.position);
        anchor->localAngle = BattleMathUtils::SignedAngle(BattleMathUtils::GetDirection(launchData.rotation),
                                                          BattleMathUtils::GetDirection(anchor->point->rotation()));
        return anchor;
    }
    int32_t priority() const override { return ProjectileUpdatePriority::BeforeRaycast; }
    void Update(ProjectileUpdateData& updateData) override {
        if (!point) return;
        updateData.newPosition = point->ToWorld(localPosition);
        Vector2 direction = BattleMathUtils::Rotate(BattleMathUtils::GetDirection(point->rotation()), localAngle);
        updateData.projectileTransform->setRotation(BattleMathUtils::GetRotation(direction));
    }
};

class ProjectileDestroyOnOwnerDeath : public Object, public virtual IProjectileUpdateHandler {
public:
    explicit ProjectileDestroyOnOwnerDeath(IBattleActor* owner) : owner(owner) {}
    Ref<IBattleActor> owner;
    int32_t priority() const override { return 0; }
    void Update(ProjectileUpdateData& updateData) override {
        if (!ActorUtils::IsAliveActor(owner)) updateData.keepAlive = false;
    }
};

// Hits everything on a line up to the first target that stops it, and ends there. A target that was just hit keeps stopping the beam until
// it can be hit again.
class ProjectileStreamComponent : public Object, public virtual IProjectileUpdateHandler {
public:
    ProjectileStreamComponent(ProjectileHelper& helper, float distance, float radius)
        : distance(distance), radius(radius), projectileHelper(&helper) {}
    float distance, radius;
    ProjectileHelper* projectileHelper; // owns this
    float currentDistance = 0;
    std::vector<Ref<IProjectileDistanceRenderer>> renderers;
    int32_t priority() const override { return ProjectileUpdatePriority::AfterMove; }
    void Update(ProjectileUpdateData& updateData) override {
        Vector2 direction = BattleMathUtils::GetDirection(updateData.projectileTransform->rotation());
        projectileHelper->FindHits(HitHelper::CreateDefaultHitCastParams(updateData.newPosition.xy(), direction, distance, radius));
        Show(HitAll(updateData));
    }
    void Show(float reach) {
        currentDistance = reach;
        GuardEach(renderers, "SetDistance", [&](IProjectileDistanceRenderer& renderer) { renderer.SetDistance(reach); });
    }
private:
    float HitAll(ProjectileUpdateData& updateData) {
        for (HelperHitData hit : std::vector(projectileHelper->hits())) {
            if (projectileHelper->IgnoresHit(hit)) continue;
            hit.point.z = updateData.projectileTransform->position().z;
            if (IsStoppedBy(*updateData.projectile, hit)) {
                _stoppedBy = hit.hitSceneObject;
                return std::min(distance, hit.distance);
            }
        }
        _stoppedBy = nullptr;
        return distance;
    }
    bool IsStoppedBy(IProjectile& projectile, const HelperHitData& hit) {
        auto* hits = hit.hitActor ? AppComponents::AppComponentRegistry::Get<HitManager>() : nullptr;
        if (hits && hits->HasCooldown(*hit.hitActor, projectileHelper->hitId())) return _stoppedBy.get() == hit.hitSceneObject.get();
        auto result = projectileHelper->Hit(projectile, hit);
        return !result.ignoreHit && !result.keepAlive;
    }
    Ref<SceneObject> _stoppedBy;
};

// A beam that stays with its shooter until its lifetime is over or the shooter dies. Hits don't end it.
class StreamProjectile : public SimpleProjectile {
public:
    float distance = 5;
protected:
    void OnSimpleInitialize(ProjectileLaunchData& launchData) override {
        distance = launchData.maxDistance;
        float lifeTime = Stats::StatUtils::GetStatValue(*launchData.statContainer, Stats::StatUtils::Map().projectileLifetimeInfo);
        helper().AddProjectileComponent(Make<ProjectileLifeTimeComponent>(lifeTime));
        auto stream = Make<ProjectileStreamComponent>(helper(), distance, radius);
        for (auto* renderer : sceneObject().AllBelow<IProjectileDistanceRenderer>()) stream->renderers.emplace_back(renderer);
        stream->Show(0); // otherwise it would start as long as the last one
        helper().AddProjectileComponent(stream);
        helper().AddProjectileComponent(ProjectileAnchorComponent::Create(launchData));
        if (launchData.owner) helper().AddProjectileComponent(Make<ProjectileDestroyOnOwnerDeath>(launchData.owner.get()));
        helper().AddProjectileComponent(SharedPart<ProjectileMovementApplierComponent>());
    }
};

KORVASTEL_TYPE(StreamProjectile, "Korvastel.KX") { type.Field("distance", &StreamProjectile::distance); }

} // namespace Korvastel::KX::Battle
