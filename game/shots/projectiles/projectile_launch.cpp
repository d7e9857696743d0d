#include "game/shots/projectiles/projectile_launch.h"
#include "engine/app/log.h"
#include "game/characters/stats/stat_utils.h"
#include "game/shots/projectiles/projectile_hit.h"

namespace Korvastel::KX::Battle {

void ProjectileLaunchData::AddHitHandler(const std::shared_ptr<IHitHandler>& handler) { Add(HitUtils::ToProjectileHitHandler(handler)); }

void ProjectileLaunchData::CopyTo(ProjectileLaunchData& other) const {
    other.projectileSource = projectileSource;
    other.point = point;
    other.position = position;
    other.rotation = rotation;
    other.attackType = attackType;
    other.damageType = damageType;
    other.maxDistance = maxDistance;
    other.radius = radius;
    other.startDelay = startDelay;
    other.owner = owner;
    other.faction = faction;
    componentStorage.InsertComponentsTo(other.componentStorage);
    other.statContainer->Clear();
    Stats::StatUtils::CopyCurrentStatsTo(*statContainer, *other.statContainer);
}

void ProjectileLaunchData::Clear() {
    statContainer->Clear();
    componentStorage.Clear();
    projectileSource = nullptr;
    point = nullptr;
    owner = nullptr;
    attackType = nullptr;
    damageType = nullptr;
    position = {};
    rotation = {};
    hitId = 0;
    faction = {};
    radius = startDelay = maxDistance = 0;
}

namespace {
Pooling::ObjectPool<ProjectileLaunchData> launches(nullptr, [](ProjectileLaunchData& data) { data.Clear(); });
}
ProjectileLaunchRecord ProjectileLaunchDataPool::Get() { return launches.Get(); }
void ProjectileLaunchDataPool::PrintStats() { Log::Info("Free {0}/{1}", launches.countInactive(), launches.countAll()); }

} // namespace Korvastel::KX::Battle
