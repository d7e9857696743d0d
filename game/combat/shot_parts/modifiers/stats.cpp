#include "engine/math/random.h"
#include "framework/content/factory/json_table.h"
#include "game/characters/stats/stat_modifier_params.h"
#include "game/characters/stats/stat_utils.h"
#include "game/shots/projectiles/projectile_launch.h"

namespace Korvastel::KX::Battle {

class ProjectileStatModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    std::vector<Stats::SerializedStatModifierParams> stats;
    void Apply(ProjectileLaunchData& launchData) override {
        for (auto& modifier : stats) modifier.AddTo(*launchData.statContainer);
    }
};

class SpeedProjectileLaunchModifier : public Object, public virtual IProjectileLaunchModifier {
public:
    float minMultiplier = 0, maxMultiplier = 0;
    void Apply(ProjectileLaunchData& launchData) override {
        Stats::StatUtils::MultiplyStatValue(*launchData.statContainer, Stats::StatUtils::Map().projectileSpeedInfo,
                                            Random::Range(minMultiplier, maxMultiplier));
    }
};

KORVASTEL_TYPE(ProjectileStatModifierInfo, "Korvastel.KX") { type.Field("stats", &ProjectileStatModifierInfo::stats); }
KORVASTEL_JSON(SpeedProjectileLaunchModifier) {
    json.Key("minMultiplier", &SpeedProjectileLaunchModifier::minMultiplier);
    json.Key("maxMultiplier", &SpeedProjectileLaunchModifier::maxMultiplier);
}

} // namespace Korvastel::KX::Battle
