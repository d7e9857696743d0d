#include "game/shots/projectiles/projectile_effects.h"
#include "framework/content/components/app_component_registry.h"
#include "framework/core/scene/instance_pool.h"
#include "game/basics/events/battle_event_controller.h"
#include "game/shots/projectiles/projectile_manager.h"

namespace Korvastel::KX::Battle {

void AutoRecycle::Restart() {
    StopAllRoutines();
    StartRoutine(Wait(time));
}
Routine AutoRecycle::Wait(float seconds) {
    co_await Seconds(seconds);
    Pooling::PoolUtils::Recycle(sceneObject());
}

void SpawnProjectileBattleEvent::Start() {
    if (auto* manager = AppComponents::AppComponentRegistry::Get<ProjectileManager>()) manager->Create(std::move(_launchData));
}

void SpawnProjectileHitBattleEvent::Start() {
    auto* manager = AppComponents::AppComponentRegistry::Get<ProjectileManager>();
    auto* instance =
        manager && projectileSource ? manager->CreateHitInstance(projectileSource->GetProjectileInfo(damageTypeInfo)) : nullptr;
    if (!instance) return;
    instance->transform().setPosition(position);
    instance->transform().setRotation(Quaternion::Look(normal));
    if (instance->Get<AutoRecycle>()) return;
    auto& recycle = instance->Add<AutoRecycle>();
    recycle.time = 1;
    recycle.Restart();
}

void ProjectileHitEffect::HandleHit(ProjectileHitData& hit) {
    auto* passport = ProjectileUtils::GetPassport(*hit.projectile);
    auto event = Make<SpawnProjectileHitBattleEvent>();
    event->projectileSource = passport ? passport->projectileSource() : nullptr;
    event->damageTypeInfo = hit.damage.damageType;
    event->position = hit.point;
    event->normal = hit.normal;
    BattleEventController::Queue(event);
}

KORVASTEL_TYPE(AutoRecycle, "Korvastel.KX") { type.Field("time", &AutoRecycle::time); }

} // namespace Korvastel::KX::Battle
