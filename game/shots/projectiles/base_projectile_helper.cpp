#include "game/shots/projectiles/base_projectile_helper.h"
#include "framework/content/components/app_component_registry.h"
#include "game/basics/tools/dispatch.h"
#include "game/characters/stats/stat_utils.h"
#include "game/shots/projectiles/hit_manager.h"
#include "game/shots/projectiles/hit_utils.h"
#include "game/shots/projectiles/projectile_filters.h"
#include "game/shots/projectiles/projectile_manager.h"

namespace Korvastel::KX::Battle {

void BaseProjectileHelper::TakeLaunch(ProjectileSpawnProcess& spawnProcess) {
    Clear();
    auto& launch = *spawnProcess.launchData;
    _id = spawnProcess.id;
    _owner = launch.owner;
    _faction = launch.faction;
    _hitId = launch.hitId != 0 ? launch.hitId : ProjectileUtils::GetRandomHitId();
    ProjectileUtils::TakeParts(launch, _componentStorage);
    Stats::StatUtils::CopyCurrentStatsTo(*launch.statContainer, *_statContainer);
    for (auto& part : _componentStorage.internalComponents())
        if (auto filter = CastShared<IHitFilter>(part.component)) _initialHitFilters.push_back(std::move(filter));

    auto damage = Make<ProjectileDamageComponent>();
    damage->projectile = spawnProcess.projectile;
    damage->attackType = launch.attackType;
    damage->damageType = launch.damageType;
    static const auto cooldown = HitUtils::ToProjectileHitHandler(Make<HitHandlerCooldown>());
    _passport = Make<ProjectilePassport>(std::move(spawnProcess.launchData));
    _componentStorage.Add(SharedPart<CustomCharacterHitFilter>());
    _componentStorage.Add(std::move(damage));
    _componentStorage.Add(cooldown);
    _componentStorage.Add(_passport);
}

void BaseProjectileHelper::Clear() {
    ++_life;
    _destroyed = false;
    _id.clear();
    _owner = nullptr;
    if (_passport) std::exchange(_passport, nullptr)->Clear();
    _componentStorage.Clear();
    _statContainer->Clear();
    _initialHitFilters.clear();
}

void BaseProjectileHelper::FindHits(const HitCastParams& castParams) {
    HitHelper::FindHits(castParams, _hits);
    if (!_hits.empty()) HitHelper::FilterHits(_hits, _hitId, _componentStorage.GetComponents<IHitFilter>()); // few steps hit anything
}

ProjectileHitData BaseProjectileHelper::CreateHit(IProjectile& projectile, const HelperHitData& hit, Vector2 direction) const {
    ProjectileHitData data;
    data.projectile = &projectile;
    data.hitSource = &projectile;
    data.owner = _owner;
    data.damage.owner = _owner;
    data.damage.hitId = _hitId;
    if (auto* damage = _componentStorage.Get<ProjectileDamageComponent>()) {
        data.damage.attackType = damage->attackType;
        data.damage.damageType = damage->damageType;
        data.damage.initialValue = damage->GetDamage();
    }
    data.hitFilters = _initialHitFilters;
    data.direction = direction;
    HitUtils::Init(data, hit);
    return data;
}
bool BaseProjectileHelper::HandleHit(ProjectileHitData& hit) {
    uint32_t life = _life;
    Dispatch<IProjectileHitHandler>(_componentStorage, "HandleHit", [&](IProjectileHitHandler& handler) {
        if (life == _life) handler.HandleHit(hit);
    });
    return life == _life;
}

void BaseProjectileHelper::Destroy(IProjectile& projectile) {
    _destroyed = true;
    if (auto* manager = AppComponents::AppComponentRegistry::Get<ProjectileManager>()) manager->Destroy(projectile);
}

} // namespace Korvastel::KX::Battle
