#include "game/basics/kinds/projectile_info.h"

namespace Korvastel::KX::Battle {

ProjectileInfo* DamageTableProjectileInfo::GetProjectileInfo(DamageTypeInfo* damageTypeInfo) {
    for (auto& row : table)
        if (row.damageTypeInfo() == damageTypeInfo)
            if (auto* projectile = row.projectileInfo()) return projectile;
    return this;
}

KORVASTEL_TYPE(ProjectileInfo, "Korvastel.KX") { type.SubAsset<SceneObject>("Template"); }
KORVASTEL_TYPE(DamageTableProjectileInfo::DamageProjectile, "Korvastel.KX") {
    type.Field("_damageReference", &DamageTableProjectileInfo::DamageProjectile::damageReference);
    type.Field("_projectileReference", &DamageTableProjectileInfo::DamageProjectile::projectileReference);
}
KORVASTEL_TYPE(DamageTableProjectileInfo, "Korvastel.KX") { type.Field("_table", &DamageTableProjectileInfo::table); }

} // namespace Korvastel::KX::Battle
