#include "game/combat/attack/draw_muzzle.h"
#include "framework/content/components/app_component_registry.h"
#include "game/shots/projectiles/projectile_manager.h"

namespace Korvastel::KX::Battle {

void AttackDrawMuzzleModifier::HandleLaunch(AttackLaunchData&) {
    if (auto* manager = AppComponents::AppComponentRegistry::Get<ProjectileManager>())
        manager->DrawMuzzle(projectileInfo, position, rotation);
}

} // namespace Korvastel::KX::Battle
