#include "game/basics/kinds/damage_types.h"
#include "engine/types/types.h"

namespace Korvastel::KX::Battle {

KORVASTEL_TYPE(AttackTypeInfo, "Korvastel.KX") {
    type.Field("_defaultCooldown", &AttackTypeInfo::defaultCooldown);
    type.Field("_unrestricted", &AttackTypeInfo::unrestricted);
}
KORVASTEL_TYPE(DamageTypeInfo, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
