#include "game/characters/stats/stat_utils.h"
#include "game/combat/shot_parts/kinds/raycast_projectile.h"
#include "game/combat/shot_parts/updates/core_updates.h"

namespace Korvastel::KX::Battle {

// Flies straight in the direction of its rotation, up or down as well, at its launch speed.
class Direct3DProjectileMoveComponent : public Object, public virtual IProjectileMovementComponent {
public:
    Direct3DProjectileMoveComponent(float s, float delay) : startDelay(delay), speed(s) {}
    float startDelay, speed;
    int32_t priority() const override { return ProjectileUpdatePriority::BeforeRaycast; }
    void Update(ProjectileUpdateData& updateData) override {
        if (updateData.elapsedTime < startDelay) return;
        updateData.newPosition += updateData.projectileTransform->rotation() * Vector3(0, 1, 0) * (speed * updateData.deltaTime);
    }
};

class Direction3DProjectile : public BaseRaycastProjectile {
protected:
    void SetupComponents(ProjectileLaunchData& launchData) override {
        float speed = Stats::StatUtils::GetStatValue(*launchData.statContainer, Stats::StatUtils::Map().projectileSpeedInfo);
        helper().AddProjectileComponent(Make<Direct3DProjectileMoveComponent>(speed, launchData.startDelay));
        AddFlight();
    }
};

KORVASTEL_TYPE(Direction3DProjectile, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
