#include "game/combat/shot_parts/base_projectile.h"
#include "framework/content/components/app_component_registry.h"
#include "game/shots/projectiles/projectile_manager.h"

namespace Korvastel::KX::Battle {

using AppComponents::AppComponentRegistry;

void BaseProjectile::OnSwitchOn() {
    if (auto* manager = AppComponentRegistry::Get<ProjectileManager>()) manager->Register(*this);
}
void BaseProjectile::OnSwitchOff() {
    if (auto* manager = AppComponentRegistry::Get<ProjectileManager>()) manager->Unregister(*this);
    _parts.Clear();
}

} // namespace Korvastel::KX::Battle
