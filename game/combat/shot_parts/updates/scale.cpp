#include "game/combat/shot_parts/updates/scale.h"
#include "framework/content/factory/json_table.h"
#include "game/characters/stats/stat_modifier_params.h"
#include "game/combat/shot_parts/kinds/simple_projectile.h"

namespace Korvastel::KX::Battle {

void ProjectileScaleModifier::HandleShot(ShotData& shot) {
    if (auto* projectile = Cast<SimpleProjectile>(shot.projectile)) projectile->SetScale(scale);
}

// Grows in flight. Only its visible size changes; it hits with its size at the start.
class ScaleInTimeProjectileComponent : public Object, public virtual IProjectileUpdateHandler {
public:
    ScaleInTimeProjectileComponent(float max, float speed) : maxScale(max), scaleSpeed(speed) {}
    float maxScale, scaleSpeed; // the latter per second
    int32_t priority() const override { return ProjectileUpdatePriority::BeforeMove; }
    void Update(ProjectileUpdateData& updateData) override {
        if (auto* projectile = Cast<SimpleProjectile>(updateData.projectile))
            projectile->SetScale(std::min(maxScale, projectile->GetScale() + updateData.deltaTime * scaleSpeed));
    }
};

class ScaleInTimeProjectileModifier : public Object, public virtual IProjectileLaunchModifier {
public:
    float minScale = 0, maxScale = 0, scaleSpeed = 0;
    void Apply(ProjectileLaunchData& launchData) override {
        launchData.Add(Make<ProjectileScaleModifier>(minScale));
        launchData.Add(Make<ScaleInTimeProjectileComponent>(maxScale, scaleSpeed));
    }
};

class EnlargeProjectileModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    float scale = 2;
    std::vector<Stats::SerializedStatModifierParams> statModifiers;
    void Apply(ProjectileLaunchData& launchData) override {
        launchData.Add(Make<ProjectileScaleModifier>(scale));
        for (auto& modifier : statModifiers) modifier.AddTo(*launchData.statContainer);
    }
};

KORVASTEL_JSON(ScaleInTimeProjectileModifier) {
    json.Key("minScale", &ScaleInTimeProjectileModifier::minScale);
    json.Key("maxScale", &ScaleInTimeProjectileModifier::maxScale);
    json.Key("scaleSpeed", &ScaleInTimeProjectileModifier::scaleSpeed);
}
KORVASTEL_TYPE(EnlargeProjectileModifierInfo, "Korvastel.KX") {
    type.Field("_scale", &EnlargeProjectileModifierInfo::scale);
    type.Field("_statModifiers", &EnlargeProjectileModifierInfo::statModifiers);
}

} // namespace Korvastel::KX::Battle
