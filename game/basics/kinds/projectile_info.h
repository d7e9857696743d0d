#pragma once
#include "engine/scene/scene_object.h"
#include "framework/content/database/item_reference.h"
#include "game/basics/kinds/damage_types.h"

namespace Korvastel::KX::Battle {

class ProjectileInfo;

// Says which shot an element of damage looks like.
class IProjectileSource : public virtual Interface {
public:
    virtual ProjectileInfo* GetProjectileInfo(DamageTypeInfo* damageTypeInfo) = 0;
};

// A kind of shot or of area attack. Beside the item lie its "Template", the effect of a hit ("Hit") and the muzzle flash ("Flash").
class ProjectileInfo : public DB::DBItem, public virtual IProjectileSource {
public:
    ProjectileInfo* GetProjectileInfo(DamageTypeInfo* /*damageTypeInfo*/) override { return this; }
};

// Another one for some elements; this item itself for the rest.
class DamageTableProjectileInfo : public ProjectileInfo {
public:
    struct DamageProjectile {
        DB::DBItemReference damageReference, projectileReference;
        static DamageProjectile Create(DamageTypeInfo* damage, ProjectileInfo* projectile) {
            return {DB::DBItemReference::Create(damage), DB::DBItemReference::Create(projectile)};
        }
        DamageTypeInfo* damageTypeInfo() const { return DBItemReferenceUtils::Get<DamageTypeInfo>(damageReference); }
        ProjectileInfo* projectileInfo() const { return DBItemReferenceUtils::Get<ProjectileInfo>(projectileReference); }
    };
    std::vector<DamageProjectile> table;
    ProjectileInfo* GetProjectileInfo(DamageTypeInfo* damageTypeInfo) override;
};

} // namespace Korvastel::KX::Battle
