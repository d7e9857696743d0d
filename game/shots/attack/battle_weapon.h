#pragma once
#include "game/shots/attack/attack_launch.h"

namespace Korvastel::KX::Weapons {

// A weapon as it goes into a battle: made anew for each start, never stored.
class BattleWeapon : public Object {
public:
    Battle::AttackTypeInfo* attackTypeInfo = nullptr;
    Battle::IProjectileSource* projectileInfo = nullptr; // a content item
    Battle::DamageTypeInfo* damageTypeInfo = nullptr;
    Battle::AttackLaunchModifiers attackLaunchModifiers;
    Battle::ProjectileLaunchModifiers projectileLaunchModifiers;
};

// Among the mechanics of a weapon's modifiers: changes the weapon itself.
class IBattleWeaponModifier : public virtual IGameMechanic {
public:
    virtual void Modify(BattleWeapon& battleWeapon) = 0;
};

} // namespace Korvastel::KX::Weapons
