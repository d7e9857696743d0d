#include "framework/content/factory/json_table.h"
#include "framework/core/random/random_utils.h"
#include "game/basics/tools/battle_math_utils.h"
#include "game/characters/stats/stat_utils.h"
#include "game/shots/projectiles/projectile_helper.h"

// Shots that don't fly exactly where they were aimed.
namespace Korvastel::KX::Battle {

// Turned by an angle within this range, to either side.
static Quaternion TurnByChance(const Quaternion& rotation, float minAngle, float maxAngle) {
    float angle = Random::Range(minAngle, maxAngle);
    return BattleMathUtils::Rotate(rotation, Utils::RandomUtils::IsChance(0.5f) ? angle : -angle);
}

class DirectionAccuracyProjectileLaunchModifier : public Object, public virtual IProjectileLaunchModifier {
public:
    float minAngle = 0, maxAngle = 0;
    void Apply(ProjectileLaunchData& launchData) override { launchData.rotation = TurnByChance(launchData.rotation, minAngle, maxAngle); }
};

// The same, but decided when the shot starts, so that each copy of a launch turns by its own angle.
class ProjectileShotAccuracy : public Object, public virtual IProjectileShotHandler {
public:
    ProjectileShotAccuracy(float min, float max) : minAngle(min), maxAngle(max) {}
    float minAngle, maxAngle;
    int32_t priority() const override { return 0; }
    void HandleShot(ShotData& shot) override {
        auto& transform = shot.projectile->transform();
        transform.setRotation(TurnByChance(transform.rotation(), minAngle, maxAngle));
    }
};
class ProjectileDirectionAccuracyModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    float minAngle = 0, maxAngle = 0;
    void Apply(ProjectileLaunchData& launchData) override { launchData.Add(Make<ProjectileShotAccuracy>(minAngle, maxAngle)); }
};

class ProjectileAccuracyModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    float directionRandom = 0; // the turn is a random multiple of this, up to 180 times
    float speedRandom = 0, distanceRandom = 0; // fractions, up or down
    void Apply(ProjectileLaunchData& launchData) override {
        launchData.rotation = BattleMathUtils::Rotate(launchData.rotation, directionRandom * static_cast<float>(Random::Range(-180, 180)));
        Stats::StatUtils::MultiplyStatValue(*launchData.statContainer, Stats::StatUtils::Map().projectileSpeedInfo,
                                            1 + Random::Range(-speedRandom, speedRandom));
        launchData.maxDistance *= 1 + Random::Range(-distanceRandom, distanceRandom);
    }
};

KORVASTEL_JSON(DirectionAccuracyProjectileLaunchModifier) {
    json.Key("minAngle", &DirectionAccuracyProjectileLaunchModifier::minAngle);
    json.Key("maxAngle", &DirectionAccuracyProjectileLaunchModifier::maxAngle);
}
KORVASTEL_TYPE(ProjectileDirectionAccuracyModifierInfo, "Korvastel.KX") {
    type.Field("minAngle", &ProjectileDirectionAccuracyModifierInfo::minAngle);
    type.Field("maxAngle", &ProjectileDirectionAccuracyModifierInfo::maxAngle);
}
KORVASTEL_TYPE(ProjectileAccuracyModifierInfo, "Korvastel.KX") {
    type.Field("directionRandom", &ProjectileAccuracyModifierInfo::directionRandom);
    type.Field("speedRandom", &ProjectileAccuracyModifierInfo::speedRandom);
    type.Field("distanceRandom", &ProjectileAccuracyModifierInfo::distanceRandom);
}

} // namespace Korvastel::KX::Battle
