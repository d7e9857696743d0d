#include "game/combat/shot_parts/grenade.h"

namespace Korvastel::KX::Battle {

KORVASTEL_TYPE(GrenadeLaunchInfo, "Korvastel.KX") {
    type.Field("attackType", &GrenadeLaunchInfo::attackType);
    type.Field("damageType", &GrenadeLaunchInfo::damageType);
    type.Field("projectileInfo", &GrenadeLaunchInfo::projectileInfo).NotNull();
    type.Field("damagePercent", &GrenadeLaunchInfo::damagePercent);
    type.Field("projectileSpeed", &GrenadeLaunchInfo::projectileSpeed);
    type.Field("castInfo", &GrenadeLaunchInfo::castInfo).NotNull();
    type.Field("castRadius", &GrenadeLaunchInfo::castRadius);
    type.Field("castModifierReferences", &GrenadeLaunchInfo::castModifierReferences);
}

} // namespace Korvastel::KX::Battle
