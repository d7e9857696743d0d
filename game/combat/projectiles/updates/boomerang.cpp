#include "game/actors/actors/actor_utils.h"
#include "game/basics/tools/battle_math_utils.h"
#include "game/combat/projectiles/actions/keep_flying.h"
#include "game/combat/projectiles/updates/core_updates.h"

namespace Korvastel::KX::Battle {

// What would be the shot's end turns it back to its owner. Its range counts only until then, and it has its time twice: for the way home.
class BoomerangProjectileComponent : public Object,
                                     public virtual IProjectileUpdateHandler,
                                     public virtual IProjectileHitHandler,
                                     public virtual IOwnPart {
public:
    explicit BoomerangProjectileComponent(IBattleActor* owner) : owner(owner) {}
    Ref<IBattleActor> owner;
    float minDistance = 1; // at which he has caught it
    int32_t priority() const override { return ProjectileActionPriority::Boomerang; }
    ObjectPtr Copy() const override { return Make<BoomerangProjectileComponent>(owner.get()); }
    void HandleHit(ProjectileHitData& hit) override {
        if (hit.keepAlive || std::exchange(_activated, true) || !ActorUtils::IsAliveActor(owner)) return;
        auto& parts = hit.projectile->componentStorage();
        for (auto* filter : parts.GetComponents<SceneObjectHitFilter>()) parts.Remove(filter);
        for (auto* range : parts.GetComponents<ProjectileRangeComponent>()) parts.Remove(range);
        for (auto* life : parts.GetComponents<ProjectileLifeTimeComponent>()) life->lifeTime *= 2;
        hit.keepAlive = true;
        if (hit.target) KeepFlying::PassThrough(hit, *hit.target); // which it still touches: a second hit would be its end
        Face(hit.projectile->transform(), ownerPosition() - hit.point.xy());
    }
    void Update(ProjectileUpdateData& updateData) override {
        if (!_activated || !ActorUtils::IsAliveActor(owner)) return;
        Vector2 before = ownerPosition() - updateData.currentPosition.xy(), now = ownerPosition() - updateData.newPosition.xy();
        Face(*updateData.projectileTransform, now);
        bool isCaught = now.magnitude() < minDistance;
        bool hasPassed = BattleMathUtils::Angle(before, now) > 90;
        if (isCaught || hasPassed) updateData.keepAlive = false;
    }
private:
    Vector2 ownerPosition() const { return owner->transform().position().xy(); }
    static void Face(Transform& shot, Vector2 direction) { shot.setRotation(BattleMathUtils::GetRotation(direction)); }
    bool _activated = false;
};

class BoomerangProjectileModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    void Apply(ProjectileLaunchData& launchData) override { launchData.Add(Make<BoomerangProjectileComponent>(launchData.owner.get())); }
};

KORVASTEL_TYPE(BoomerangProjectileModifierInfo, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
