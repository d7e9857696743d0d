#include "game/shots/attack/cast_launch.h"
#include "game/basics/tools/dispatch.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Battle {

ProjectileLaunchRecord CastLaunch::Create(const Kept<IBattleActor>& owner, CharacterFaction faction, float damage,
                                          const HitFilters& hitFilters, Vector3 position, const Quaternion& rotation) const {
    auto launch = ProjectileLaunchDataPool::Get();
    launch->projectileSource = castInfo;
    launch->owner = owner;
    launch->faction = faction;
    launch->position = position;
    launch->rotation = rotation;
    launch->attackType = attackType;
    launch->damageType = damageType;
    launch->radius = radius;
    launch->startDelay = startDelay;
    Stats::StatUtils::SetDamage(*launch->statContainer, damage);
    Stats::StatUtils::IncreaseStatValue(*launch->statContainer, Stats::StatUtils::Map().projectileLifetimeInfo, lifetime);
    for (auto& filter : hitFilters) launch->AddFilter(filter);
    WalkLive(castModifiers, "Apply", [&](IProjectileLaunchModifier& modifier) { modifier.Apply(*launch); });
    return launch;
}

} // namespace Korvastel::KX::Battle
