#include "engine/animation/animation_curve.h"
#include "engine/math/rounding.h"
#include "game/combat/shot_parts/actions/keep_flying.h"

// These add a fraction of the initial damage.
namespace Korvastel::KX::Battle {

static void AddDamage(ProjectileHitData& hit, float part) {
    hit.damage.additional += Truncate(part * static_cast<float>(hit.damage.initialValue));
}

class ProjectileDamageAmplifierByCategoryModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    CharacterCategory category = CharacterCategory::Player;
    float damageModifier = 0;
    void Apply(ProjectileLaunchData& launchData) override;
};

class ProjectileDamageAmplifierByCategory : public Object, public virtual IProjectileHitHandler {
public:
    explicit ProjectileDamageAmplifierByCategory(const ProjectileDamageAmplifierByCategoryModifierInfo& info) : _info(info) {}
    int32_t priority() const override { return ProjectileActionPriority::DamageAmplifier; }
    void HandleHit(ProjectileHitData& hit) override {
        if (auto* character = KeepFlying::TargetCharacter(hit); character && character->category == _info.category)
            AddDamage(hit, _info.damageModifier);
    }
private:
    const ProjectileDamageAmplifierByCategoryModifierInfo& _info;
};
void ProjectileDamageAmplifierByCategoryModifierInfo::Apply(ProjectileLaunchData& launchData) {
    launchData.Add(Make<ProjectileDamageAmplifierByCategory>(*this));
}

class ProjectileDamageAmplifierByDistanceModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    float maxDistance = 10, maxAmplifier = 2;
    AnimationCurve distanceCurve;
    void Apply(ProjectileLaunchData& launchData) override;
};

// Grows with the distance flown.
class ProjectileDamageAmplifierByDistance : public Object, public virtual IProjectileHitHandler {
public:
    explicit ProjectileDamageAmplifierByDistance(const ProjectileDamageAmplifierByDistanceModifierInfo& info) : _info(info) {}
    int32_t priority() const override { return ProjectileActionPriority::DamageAmplifier; }
    void HandleHit(ProjectileHitData& hit) override {
        float part = _info.maxDistance > 0 ? Clamp01(ProjectileUtils::GetTraveledDistance(*hit.projectile) / _info.maxDistance) : 0;
        AddDamage(hit, _info.distanceCurve.Evaluate(part) * _info.maxAmplifier);
    }
private:
    const ProjectileDamageAmplifierByDistanceModifierInfo& _info;
};
void ProjectileDamageAmplifierByDistanceModifierInfo::Apply(ProjectileLaunchData& launchData) {
    launchData.Add(Make<ProjectileDamageAmplifierByDistance>(*this));
}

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
