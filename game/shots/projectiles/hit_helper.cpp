#include "game/shots/projectiles/hit_helper.h"
#include "framework/core/pooling/list_pool.h"
#include "game/basics/hooks/battle_layers.h"
#include "game/basics/tools/dispatch.h"
#include "game/shots/projectiles/hit_utils.h"
#include "game/shots/projectiles/projectile_hit.h"

namespace Korvastel::KX::Battle {

void HitHelper::Clear() {
    _componentStorage.Clear();
    _hitFilters.clear();
}
void HitHelper::AddComponent(const ObjectPtr& component, int32_t priority) {
    _componentStorage.Add(component, priority);
    if (auto filter = CastShared<IHitFilter>(component)) _hitFilters.push_back(std::move(filter));
}
void HitHelper::AddComponentStorage(const Components::ComponentStorage& storage) {
    for (auto& entry : storage.internalComponents()) AddComponent(entry.component, entry.priority);
}
void HitHelper::ReleaseHit(HitData& hit) const {
    Dispatch<IHitHandler>(_componentStorage, "HandleHit", [&](IHitHandler& handler) { handler.HandleHit(hit); });
}

HitCastParams HitHelper::CreateDefaultHitCastParams(Vector2 position, Vector2 direction, float distance, float radius) {
    return {BattleLayers::HitMask(), position, direction, distance, radius};
}
HitCastParams HitHelper::CreateDefaultHitCastParams(Vector2 from, Vector2 to, float radius) {
    return CreateDefaultHitCastParams(from, to - from, (to - from).magnitude(), radius);
}

void HitHelper::FindHits(const HitCastParams& castParams, std::vector<HelperHitData>& result) {
    result.clear();
    auto hits = Pooling::ListPoolUtils::Get<CastHit>();
    Physics::Cast(castParams.position, castParams.direction, castParams.distance, castParams.radius, castParams.layerMask, *hits);
    for (auto& hit : *hits) result.push_back(HitUtils::CreateHelperHitData(castParams.position, castParams.direction, hit));
}

HitFilterData HitHelper::CreateHitFilterData(const HelperHitData& hit) {
    return {0, hit.point.xy(), hit.hitSceneObject.get(), hit.hitActor.get()};
}

void HitHelper::KeepOneHitEach(std::vector<HelperHitData>& hits) {
    for (auto hit = hits.begin(); hit != hits.end(); ++hit) {
        if (!hit->hitActor || hit->ignore) continue;
        bool isShield = hit->hitSceneObject && hit->hitSceneObject->Get<ProjectileAbsorber>();
        hit->ignore =
            isShield || std::any_of(hits.begin(), hit, [&](auto& earlier) { return !earlier.ignore && earlier.hitActor == hit->hitActor; });
    }
}

const HelperHitData* HitHelper::GetValidHit(const std::vector<HelperHitData>& hits) {
    for (auto& hit : hits)
        if (!hit.ignore) return &hit;
    return nullptr;
}

} // namespace Korvastel::KX::Battle
