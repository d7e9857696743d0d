#include "game/combat/projectiles/kinds/simple_projectile.h"
#include "framework/content/components/app_component_registry.h"
#include "game/combat/projectiles/projectile_manager.h"

namespace Korvastel::KX::Battle {

using AppComponents::AppComponentRegistry;

void SimpleProjectile::SetScale(float scale) {
    _scale = scale;
    radius = _defaultRadius * scale;
    transform().setLocalScale({scale, scale, scale});
    OnSetScale(scale);
}

void SimpleProjectile::Initialize(ProjectileSpawnProcess& spawnProcess) {
    auto& launchData = *spawnProcess.launchData;
    _projectileHelper.Init(spawnProcess);
    OnSimpleInitialize(launchData);
    _projectileHelper.Shot(*this);
}

void SimpleProjectile::OnSwitchOn() {
    if (auto* manager = AppComponentRegistry::Get<ProjectileManager>()) manager->Register(*this);
}
void SimpleProjectile::OnSwitchOff() {
    SetScale(1);
    if (auto* manager = AppComponentRegistry::Get<ProjectileManager>()) manager->Unregister(*this);
    _projectileHelper.Clear();
}

KORVASTEL_TYPE(SimpleProjectile, "Korvastel.KX") { type.Field("radius", &SimpleProjectile::radius); }

} // namespace Korvastel::KX::Battle
