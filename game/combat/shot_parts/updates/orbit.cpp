#include "engine/math/random.h"
#include "framework/content/factory/json_table.h"
#include "framework/core/maths/math_utils.h"
#include "game/basics/tools/battle_math_utils.h"
#include "game/characters/stats/stat_utils.h"
#include "game/shots/projectiles/projectile_helper.h"

// Shots that circle around a point, which may move with a character.
namespace Korvastel::KX::Battle {

class IProjectileAnchorComponent : public virtual Interface {
public:
    virtual Vector3 center() const = 0;
    virtual void setCenter(Vector3 center) = 0;
};

class OrbitalMoveProjectileComponent : public Object,
                                       public virtual IProjectileMovementComponent,
                                       public virtual IProjectileAnchorComponent,
                                       public virtual IProjectileInitializeHandler,
                                       public virtual IOwnPart {
public:
    struct Circle {
        Vector3 center;
        float radius = 0;
        float angle = 0; // degrees
        static Circle Around(const ProjectileLaunchData& launchData, float radius) {
            return {launchData.position, radius, BattleMathUtils::GetAngle(launchData.rotation)};
        }
    };
    explicit OrbitalMoveProjectileComponent(const Circle& circle) : circle(circle) {}
    Circle circle;
    Ref<Stats::IStatValue> speedValue; // from its launch, read in each step; units per second
    int32_t priority() const override { return ProjectileUpdatePriority::BeforeRaycast; }
    Vector3 center() const override { return circle.center; }
    void setCenter(Vector3 center) override { circle.center = center; }
    ObjectPtr Copy() const override { return Make<OrbitalMoveProjectileComponent>(circle); }
    void Initialize(IProjectile& projectile, ProjectileHelper&) override {
        auto& stats = *ProjectileUtils::GetPassport(projectile)->launchData()->statContainer;
        speedValue = stats.GetStat(Stats::StatUtils::Map().projectileSpeedInfo, true);
    }
    void Update(ProjectileUpdateData& updateData) override {
        float length = circle.radius * 2 * Pi;
        if (!(length > 0)) return;
        circle.angle =
            Utils::MathUtils::NormalizeAngle(circle.angle + (speedValue ? speedValue->value() : 0) * updateData.deltaTime / length * 360);
        updateData.newPosition = circle.center + Vector3(BattleMathUtils::GetDirection(circle.angle) * circle.radius);
        updateData.projectileTransform->setRotation(
            BattleMathUtils::GetRotation((updateData.newPosition - updateData.currentPosition).xy()));
    }
};

// Spirals outward.
class SpiralMoveProjectileComponent : public OrbitalMoveProjectileComponent {
public:
    SpiralMoveProjectileComponent(const Circle& circle, float radiusSpeed)
        : OrbitalMoveProjectileComponent(circle), radiusMultiplierSpeed(radiusSpeed) {}
    float radiusMultiplierSpeed; // units per second
    ObjectPtr Copy() const override { return Make<SpiralMoveProjectileComponent>(circle, radiusMultiplierSpeed); }
    void Update(ProjectileUpdateData& updateData) override {
        circle.radius += radiusMultiplierSpeed * updateData.deltaTime;
        OrbitalMoveProjectileComponent::Update(updateData);
    }
};

class OrbitalProjectileTargetFollowerComponent : public Object, public virtual IProjectileUpdateHandler {
public:
    Ref<Transform> target;
    Vector3 offset;
    int32_t priority() const override { return ProjectileUpdatePriority::BeforeRaycast - 1; }
    void Update(ProjectileUpdateData& updateData) override {
        if (!target) return;
        for (auto* anchor : updateData.projectile->componentStorage().GetComponents<IProjectileAnchorComponent>())
            anchor->setCenter(target->position() + offset);
    }
};

class OrbitalProjectileModifier : public Object, public virtual IProjectileLaunchModifier {
public:
    float minRadius = 0, maxRadius = 0;
    bool followOwner = false;
    Vector3 ownerOffset;
    void Apply(ProjectileLaunchData& launchData) override {
        launchData.Add(Make<OrbitalMoveProjectileComponent>(
            OrbitalMoveProjectileComponent::Circle::Around(launchData, Random::Range(minRadius, maxRadius))));
        if (!followOwner) return;
        auto follower = Make<OrbitalProjectileTargetFollowerComponent>();
        if (launchData.owner) follower->target = &launchData.owner->transform();
        follower->offset = ownerOffset;
        launchData.Add(follower);
    }
};

class SpiralProjectileModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    float radiusSpeed = 1;
    void Apply(ProjectileLaunchData& launchData) override {
        launchData.Add(Make<SpiralMoveProjectileComponent>(OrbitalMoveProjectileComponent::Circle::Around(launchData, 0), radiusSpeed));
    }
};

KORVASTEL_JSON(OrbitalProjectileModifier) {
    json.Key("minRadius", &OrbitalProjectileModifier::minRadius);
    json.Key("maxRadius", &OrbitalProjectileModifier::maxRadius);
    json.Key("followOwner", &OrbitalProjectileModifier::followOwner);
    json.Key("ownerOffset", &OrbitalProjectileModifier::ownerOffset);
}
KORVASTEL_TYPE(SpiralProjectileModifierInfo, "Korvastel.KX") { type.Field("_radiusSpeed", &SpiralProjectileModifierInfo::radiusSpeed); }

} // namespace Korvastel::KX::Battle
