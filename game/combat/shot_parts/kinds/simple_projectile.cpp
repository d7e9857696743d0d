#include "game/combat/shot_parts/kinds/simple_projectile.h"

namespace Korvastel::KX::Battle {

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

void SimpleProjectile::OnSwitchOff() {
    SetScale(1);
    BaseProjectile::OnSwitchOff();
}

KORVASTEL_TYPE(SimpleProjectile, "Korvastel.KX") { type.Field("radius", &SimpleProjectile::radius); }

} // namespace Korvastel::KX::Battle
