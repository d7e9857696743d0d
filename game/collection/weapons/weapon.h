#pragma once
#include "game/collection/inventory/character_part.h"
#include "game/collection/weapons/weapon_type_info.h"
#include "game/combat/damage/damage_types.h"
#include "game/combat/projectiles/projectile_info.h"

namespace Korvastel::KX::Weapons {

// Weapons that share the way in which a character moves with them.
class WeaponAnimationGroupInfo : public DB::DBItem {};

// A kind of weapon.
class CharacterWeaponInfo : public Characters::CharacterPartInfo {
public:
    CharacterWeaponTypeInfo* weaponTypeInfo = nullptr;
    WeaponAnimationGroupInfo* animationGroupInfo = nullptr;
    Battle::AttackTypeInfo* attackTypeInfo = nullptr;
    Battle::DamageTypeInfo* damageTypeInfo = nullptr;
    Battle::ProjectileInfo* projectileInfo = nullptr;
};

class IInventoryWeapon : public virtual Inventory::IInventoryItem {
public:
    virtual CharacterWeaponTypeInfo* weaponTypeInfo() const = 0;
};

// A weapon that is as its kind says.
class CharacterWeapon : public Inventory::BaseCharacterPart, public virtual IInventoryWeapon {
public:
    CharacterWeaponInfo* weaponInfo() const { return Cast<CharacterWeaponInfo>(basePartInfo); }
    CharacterWeaponTypeInfo* weaponTypeInfo() const override { return weaponInfo() ? weaponInfo()->weaponTypeInfo : nullptr; }
};

} // namespace Korvastel::KX::Weapons
