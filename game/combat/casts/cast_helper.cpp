#include "game/combat/casts/cast_helper.h"
#include "game/shots/projectiles/hit_manager.h"

namespace Korvastel::KX::Battle {

void CastHelper::Initialize(ProjectileSpawnProcess& spawnProcess) {
    TakeLaunch(spawnProcess);
    componentStorage().Add(SharedPart<CooldownTableHitFilter>());
}

void CastHelper::FindHits(Vector2 from, Vector2 direction, float distance, float radius) {
    BaseProjectileHelper::FindHits(HitHelper::CreateDefaultHitCastParams(from, direction, distance, radius));
    HitHelper::KeepOneHitEach(_hits);
}

void CastHelper::Hit(IProjectile& cast, const HelperHitData& hit) {
    auto data = CreateHit(cast, hit, hit.point.xy() - cast.transform().position().xy());
    HandleHit(data);
}

} // namespace Korvastel::KX::Battle
