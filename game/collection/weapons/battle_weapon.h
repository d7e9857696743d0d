#pragma once
#include "game/collection/weapons/weapon.h"
#include "game/combat/attack/attack_launch.h"

namespace Korvastel::KX::Weapons {

// A weapon as it goes into a battle: made anew for each start, never stored.
class BattleWeapon : public Object {
public:
    Battle::AttackTypeInfo* attackTypeInfo = nullptr;
    Battle::IProjectileSource* projectileInfo = nullptr; // a content item
    Battle::DamageTypeInfo* damageTypeInfo = nullptr;
    Battle::AttackLaunchModifiers attackLaunchModifiers;
    Battle::ProjectileLaunchModifiers projectileLaunchModifiers;

    static std::shared_ptr<BattleWeapon> Create(const CharacterWeaponInfo& weaponInfo);
    // A mechanic acts by the first of these that it is: a modifier of attacks, of shots, of the weapon. Others act elsewhere.
    void Add(Interface* mechanic);
};

// Among the mechanics of a weapon's modifiers: changes the weapon itself.
class IBattleWeaponModifier : public virtual IGameMechanic {
public:
    virtual void Modify(BattleWeapon& battleWeapon) = 0;
};

} // namespace Korvastel::KX::Weapons
