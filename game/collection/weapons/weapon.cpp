#include "game/collection/weapons/weapon.h"

namespace Korvastel::KX::Weapons {

KORVASTEL_TYPE(WeaponAnimationGroupInfo, "Korvastel.KX") {}
KORVASTEL_TYPE(CharacterWeaponInfo, "Korvastel.KX") {
    type.Field("weaponTypeInfo", &CharacterWeaponInfo::weaponTypeInfo);
    type.Field("animationGroupInfo", &CharacterWeaponInfo::animationGroupInfo);
    type.Field("attackTypeInfo", &CharacterWeaponInfo::attackTypeInfo).NotNull();
    type.Field("damageTypeInfo", &CharacterWeaponInfo::damageTypeInfo);
    type.Field("projectileInfo", &CharacterWeaponInfo::projectileInfo).NotNull();
}

} // namespace Korvastel::KX::Weapons
