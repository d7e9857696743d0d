#include "game/combat/hits/filters/ignore_filters.h"
#include "game/shots/projectiles/projectile_launch.h"

namespace Korvastel::KX::Battle {

class ProjectileIgnoreObstacleModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    void Apply(ProjectileLaunchData& launchData) override { launchData.AddFilter(Make<IgnoreObstacleHitFilter>()); }
};
class ProjectileIgnoreWallModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    void Apply(ProjectileLaunchData& launchData) override { launchData.AddFilter(Make<IgnoreWallHitFilter>()); }
};

KORVASTEL_TYPE(ProjectileIgnoreObstacleModifierInfo, "Korvastel.KX") {}
KORVASTEL_TYPE(ProjectileIgnoreWallModifierInfo, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
