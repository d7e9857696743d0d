#include "game/combat/projectiles/projectile_helper.h"
#include "engine/time/clock.h"
#include "framework/content/components/app_component_registry.h"
#include "game/actors/stats/stat_utils.h"
#include "game/battle/dispatch.h"
#include "game/battle/math/battle_math_utils.h"
#include "game/battle/session/battle_layers.h"
#include "game/combat/hits/filters/projectile_filters.h"
#include "game/combat/hits/hit_manager.h"
#include "game/combat/projectiles/projectile_effects.h"
#include "game/combat/projectiles/projectile_manager.h"

namespace Korvastel::KX::Battle {

namespace {

class AbsorberProjectileHitPreModifier final : public Object, public virtual IProjectileHitPreModifier {
public:
    void Modify(ProjectileHitData& hitData, bool&) override {
        if (hitData.target && hitData.targetActor && hitData.target->Get<ProjectileAbsorber>()) hitData.targetActor = nullptr;
    }
};
// Lets whom it hits reflect or swallow it.
class ActorProjectileHitPreModifier final : public Object, public virtual IProjectileHitPreModifier {
public:
    void Modify(ProjectileHitData& hitData, bool& ignoreHit) override {
        if (!hitData.targetActor) return;
        for (auto* modifier : hitData.targetActor->componentStorage().GetComponents<IProjectileHitPreModifier>())
            modifier->Modify(hitData, ignoreHit);
    }
};

// Parts without a state of their own serve all shots.
template<class T> const ObjectPtr& Shared() {
    static const ObjectPtr part = Make<T>();
    return part;
}
const ObjectPtr& SharedCooldown() {
    static const ObjectPtr part = CastShared<Object>(HitUtils::ToProjectileHitHandler(Make<HitHandlerCooldown>()));
    return part;
}

} // namespace

void ProjectileHelper::Init(ProjectileSpawnProcess& spawnProcess) {
    Clear();
    auto& launch = *spawnProcess.launchData;
    _id = spawnProcess.id;
    _owner = launch.owner;
    _faction = launch.faction;
    _hitId = launch.hitId != 0 ? launch.hitId : ProjectileUtils::GetRandomHitId();
    ProjectileUtils::TakeParts(launch, _componentStorage);
    Stats::StatUtils::CopyCurrentStatsTo(*launch.statContainer, *_statContainer);
    for (auto* filter : _componentStorage.GetComponents<IHitFilter>()) _initialHitFilters.push_back(Share(*filter));

    auto& projectile = *spawnProcess.projectile;
    auto back = Make<BackHitFilter>();
    back->owner = &projectile.transform();
    auto layers = Make<LayerHitFilter>();
    layers->ignoreLayerMask = {1u << BattleLayers::HalfObstacle()};
    auto damage = Make<ProjectileDamageComponent>();
    damage->projectile = &projectile;
    damage->attackType = launch.attackType;
    damage->damageType = launch.damageType;
    for (const ObjectPtr& part :
         std::initializer_list<ObjectPtr>{back, layers, Shared<CustomCharacterHitFilter>(), damage, SharedCooldown(),
                                          Shared<ProjectileHitEffect>(), Make<ProjectilePassport>(std::move(spawnProcess.launchData)),
                                          Shared<AbsorberProjectileHitPreModifier>(), Shared<ActorProjectileHitPreModifier>()})
        _componentStorage.Add(part, 0);
    for (auto* handler : _componentStorage.GetComponents<IProjectileInitializeHandler>()) handler->Initialize(projectile, *this);
}

void ProjectileHelper::Shot(IProjectile& projectile) {
    auto* passport = _componentStorage.Get<ProjectilePassport>();
    ShotData shot{&projectile, passport ? passport->launchData() : nullptr};
    Dispatch<IProjectileShotHandler>(_componentStorage, "HandleShot", [&](IProjectileShotHandler& handler) { handler.HandleShot(shot); });
    _startedAt = Time::stepNow();
}

void ProjectileHelper::Update(IProjectile& projectile) {
    Vector3 position = projectile.transform().position();
    ProjectileUpdateData step{
        static_cast<float>(Time::stepNow() - _startedAt), Time::StepLength, &projectile, &projectile.transform(), position, position, true};
    uint32_t life = _life;
    Dispatch<IProjectileUpdateHandler>(_componentStorage, "Update", [&](IProjectileUpdateHandler& handler) {
        if (life == _life) handler.Update(step);
    });
    if (step.keepAlive || life != _life || _destroyed) return;
    _autoDestroy = true;
    Detonate(projectile);
}

void ProjectileHelper::FindHits(const HitCastParams& castParams) {
    HitHelper::FindHits(castParams, _hits);
    HitHelper::FilterHits(_hits, _hitId, _componentStorage.GetComponents<IHitFilter>());
}
bool ProjectileHelper::IgnoresHit(const HelperHitData& hit) const {
    HitFilterData data = HitHelper::CreateHitFilterData(hit);
    data.hitId = _hitId;
    return hit.ignore || HitHelper::IgnoreHit(data, _componentStorage.GetComponents<IHitFilter>());
}

ProjectileHitResult ProjectileHelper::Detonate(IProjectile& projectile) {
    HelperHitData hit;
    hit.point = projectile.transform().position();
    hit.normal = BattleMathUtils::GetDirection(projectile.transform().rotation());
    return Hit(projectile, hit);
}

ProjectileHitResult ProjectileHelper::Hit(IProjectile& projectile, const HelperHitData& hit) {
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
    data.point = hit.point;
    data.normal = hit.normal;
    data.direction = BattleMathUtils::GetDirection(projectile.transform().rotation());
    data.target = hit.hitSceneObject;
    data.targetActor = hit.hitActor;
    data.hitFilters = _initialHitFilters;

    bool ignoreHit = false;
    Dispatch<IProjectileHitPreModifier>(_componentStorage, "Modify",
                                        [&](IProjectileHitPreModifier& modifier) { modifier.Modify(data, ignoreHit); });
    if (ignoreHit) return {true, true};
    uint32_t life = _life;
    Dispatch<IProjectileHitHandler>(_componentStorage, "HandleHit", [&](IProjectileHitHandler& handler) {
        if (life == _life) handler.HandleHit(data);
    });
    if (_autoDestroy && !data.keepAlive && life == _life) Destroy(projectile);
    return {false, data.keepAlive};
}

void ProjectileHelper::Destroy(IProjectile& projectile) {
    _destroyed = true;
    if (auto* manager = AppComponents::AppComponentRegistry::Get<ProjectileManager>()) manager->Destroy(projectile);
}

void ProjectileHelper::Clear() {
    ++_life;
    _destroyed = _autoDestroy = false;
    _id.clear();
    _owner = nullptr;
    if (auto* passport = _componentStorage.Get<ProjectilePassport>()) passport->Clear();
    _componentStorage.Clear();
    _statContainer->Clear();
    _initialHitFilters.clear();
}

} // namespace Korvastel::KX::Battle
