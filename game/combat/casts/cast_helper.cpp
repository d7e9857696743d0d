#include "game/combat/casts/cast_helper.h"
#include "framework/content/components/app_component_registry.h"
#include "game/actors/stats/stat_utils.h"
#include "game/battle/dispatch.h"
#include "game/combat/hits/filters/projectile_filters.h"
#include "game/combat/hits/hit_manager.h"
#include "game/combat/hits/hit_utils.h"
#include "game/combat/projectiles/projectile_hit.h"
#include "game/combat/projectiles/projectile_manager.h"

namespace Korvastel::KX::Battle {

void CastHelper::Initialize(ProjectileSpawnProcess& spawnProcess) {
    Clear();
    auto& launch = *spawnProcess.launchData;
    _id = spawnProcess.id;
    _owner = launch.owner;
    _faction = launch.faction;
    _hitId = launch.hitId != 0 ? launch.hitId : ProjectileUtils::GetRandomHitId();
    Stats::StatUtils::CopyCurrentStatsTo(*launch.statContainer, *_statContainer);
    ProjectileUtils::TakeParts(launch, _componentStorage);
    for (auto* filter : _componentStorage.GetComponents<IHitFilter>()) _initialHitFilters.push_back(Share(*filter));

    auto damage = Make<ProjectileDamageComponent>();
    damage->projectile = spawnProcess.projectile;
    damage->attackType = launch.attackType;
    damage->damageType = launch.damageType;
    for (ObjectPtr part : std::initializer_list<ObjectPtr>{damage, Make<CustomCharacterHitFilter>(), Make<CooldownTableHitFilter>(),
                                                           CastShared<Object>(HitUtils::ToProjectileHitHandler(Make<HitHandlerCooldown>())),
                                                           Make<ProjectilePassport>(std::move(spawnProcess.launchData))})
        _componentStorage.Add(part, 0);
}

void CastHelper::Clear() {
    _id.clear();
    _owner = nullptr;
    if (auto* passport = _componentStorage.Get<ProjectilePassport>()) passport->Clear();
    _statContainer->Clear();
    _componentStorage.Clear();
    _initialHitFilters.clear();
}

void CastHelper::FindHits(Vector2 from, Vector2 direction, float distance, float radius) {
    HitHelper::FindHits(HitHelper::CreateDefaultHitCastParams(from, direction, distance, radius), _hits);
    HitHelper::FilterHits(_hits, _hitId, _componentStorage.GetComponents<IHitFilter>());
    HitHelper::IgnoreRepeatedActors(_hits);
}

void CastHelper::Hit(IProjectile& cast, const HelperHitData& hit) {
    ProjectileHitData data;
    data.projectile = &cast;
    data.hitSource = &cast;
    data.owner = _owner;
    data.damage.owner = _owner;
    data.damage.hitId = _hitId;
    if (auto* damage = _componentStorage.Get<ProjectileDamageComponent>()) {
        data.damage.attackType = damage->attackType;
        data.damage.damageType = damage->damageType;
        data.damage.initialValue = damage->GetDamage();
    }
    data.hitFilters = _initialHitFilters;
    HitUtils::Init(data, hit);
    data.direction = Vector3(hit.point.xy() - cast.transform().position().xy());
    Dispatch<IProjectileHitHandler>(_componentStorage, "HandleHit", [&](IProjectileHitHandler& handler) { handler.HandleHit(data); });
}

void CastHelper::Destroy(IProjectile& cast) {
    if (auto* manager = AppComponents::AppComponentRegistry::Get<ProjectileManager>()) manager->Destroy(cast);
}

} // namespace Korvastel::KX::Battle
