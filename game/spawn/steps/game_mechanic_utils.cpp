#include "game/spawn/steps/game_mechanic_utils.h"
#include "game/actors/actors/battle_actor.h"
#include "game/basics/hooks/battle_start_params.h"
#include "game/basics/tools/battle_modifier.h"
#include "game/combat/hits/handlers/hit_modifier.h"
#include "game/shots/attack/attack_launch.h"
#include "game/shots/attack/battle_weapon.h"
#include "game/shots/projectiles/projectile_launch.h"

namespace Korvastel::KX {

std::string GameMechanicUtils::GetMechanicType(Object* item) {
    if (Cast<Battle::IActorModifier>(item)) return "ActorModifier";
    if (Cast<Battle::IProjectileLaunchModifier>(item)) return "ProjectileModifier";
    if (Cast<Battle::IHitInitModifier>(item)) return "HitModifier";
    if (Cast<Battle::IAttackLaunchModifier>(item)) return "AttackModifier";
    if (Cast<Battle::IBattleModifier>(item)) return "BattleModifier";
    if (Cast<Weapons::IBattleWeaponModifier>(item)) return "BattleWeaponModifier";
    if (Cast<Battle::IBattleStartParamsModifier>(item)) return "BattleStartParamsModifier";
    return {};
}

KORVASTEL_TYPE(GameMechanicUtils, "Korvastel.KX") { type.Method("GetMechanicType", &GameMechanicUtils::GetMechanicType); }

} // namespace Korvastel::KX
