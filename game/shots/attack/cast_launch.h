#pragma once
#include "game/shots/projectiles/projectile_launch.h"

namespace Korvastel::KX::Battle {

// An area attack that something lets loose: what an item says of it.
class CastLaunch {
public:
    IProjectileSource* castInfo = nullptr;
    AttackTypeInfo* attackType = nullptr;
    DamageTypeInfo* damageType = nullptr;
    float radius = 0; // 0: its template's
    float startDelay = 0; // seconds in which it is announced; 0: its template's
    float lifetime = 0; // seconds in which it hurts; it always does so once
    ProjectileLaunchModifiers castModifiers;

    ProjectileLaunchRecord Create(const Kept<IBattleActor>& owner, CharacterFaction faction, float damage, const HitFilters& hitFilters,
                                  Vector3 position, const Quaternion& rotation = {}) const;
};

} // namespace Korvastel::KX::Battle
