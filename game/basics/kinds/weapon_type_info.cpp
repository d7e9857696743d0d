#include "game/basics/kinds/weapon_type_info.h"
#include "engine/types/types.h"

namespace Korvastel::KX::Weapons {

KORVASTEL_TYPE(CharacterWeaponTypeInfo, "Korvastel.KX") {}

} // namespace Korvastel::KX::Weapons
