#include "engine/animation/animation_curve.h"
#include "engine/math/rounding.h"
#include "game/combat/shot_parts/actions/keep_flying.h"

// These add a fraction of the initial damage.
namespace Korvastel::KX::Battle {

static void AddDamage(ProjectileHitData& hit, float part) {
    hit.damage.additional += Truncate(part * static_cast<float>(hit.damage.initialValue));
}

class ProjectileDamageAmplifierByCategory : public Object, public virtual IProjectileHitHandler {
public:
    ProjectileDamageAmplifierByCategory(CharacterCategory category, float damageModifier)
        : category(category), damageModifier(damageModifier) {}
    CharacterCategory category;
    float damageModifier;
    int32_t priority() const override { return ProjectileActionPriority::DamageAmplifier; }
    void HandleHit(ProjectileHitData& hit) override {
        if (auto* character = KeepFlying::TargetCharacter(hit); character && character->category == category)
            AddDamage(hit, damageModifier);
    }
};

// Grows with the distance flown.
class ProjectileDamageAmplifierByDistance : public Object, public virtual IProjectileHitHandler {
public:
    float maxDistance = 10, damageModifier = 2;
    AnimationCurve distanceCurve;
    int32_t priority() const override { return ProjectileActionPriority::DamageAmplifier; }
    void HandleHit(ProjectileHitData& hit) override {
        float part = maxDistance > 0 ? Clamp01(ProjectileUtils::GetTraveledDistance(*hit.projectile) / maxDistance) : 0;
        AddDamage(hit, distanceCurve.Evaluate(part) * damageModifier);
    }
};

class ProjectileDamageAmplifierByCategoryModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    CharacterCategory category = CharacterCategory::Player;
    float damageModifier = 0;
    void Apply(ProjectileLaunchData& launchData) override {
        launchData.Add(Make<ProjectileDamageAmplifierByCategory>(category, damageModifier));
    }
};

class ProjectileDamageAmplifierByDistanceModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    float maxDistance = 10, maxAmplifier = 2;
    AnimationCurve distanceCurve;
    void Apply(ProjectileLaunchData& launchData) override {
        auto amplifier = Make<ProjectileDamageAmplifierByDistance>();
        amplifier->maxDistance = maxDistance;
        amplifier->damageModifier = maxAmplifier;
        amplifier->distanceCurve = distanceCurve;
        launchData.Add(amplifier);
    }
};

KORVASTEL_TYPE(ProjectileDamageAmplifierByCategoryModifierInfo, "Korvastel.KX") {
    type.Field("category", &ProjectileDamageAmplifierByCategoryModifierInfo::category);
    type.Field("damageModifier", &ProjectileDamageAmplifierByCategoryModifierInfo::damageModifier);
}
KORVASTEL_TYPE(ProjectileDamageAmplifierByDistanceModifierInfo, "Korvastel.KX") {
    type.Field("maxDistance", &ProjectileDamageAmplifierByDistanceModifierInfo::maxDistance);
    type.Field("maxAmplifier", &ProjectileDamageAmplifierByDistanceModifierInfo::maxAmplifier);
    type.Field("distanceCurve", &ProjectileDamageAmplifierByDistanceModifierInfo::distanceCurve);
}

} // namespace Korvastel::KX::Battle
