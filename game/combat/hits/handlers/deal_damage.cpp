#include "game/combat/hits/handlers/deal_damage.h"
#include "framework/content/factory/json_table.h"
#include "game/basics/events/battle_event_controller.h"
#include "game/battle/spawn/character_events.h"

namespace Korvastel::KX::Battle {

void HitHandlerDealDamage::HandleHit(HitData& hit) {
    if (hit.targetActor) BattleEventController::Queue(Make<DamageCharacterBattleEvent>(*hit.targetActor, hit.damage));
}
void ProjectileDealDamageModifier::Apply(ProjectileLaunchData& launchData) { launchData.Add(Make<HitHandlerDealDamage>()); }

KORVASTEL_TYPE(HitDealDamageModifierInfo, "Korvastel.KX") {}
KORVASTEL_JSON(ProjectileDealDamageModifier) {}

} // namespace Korvastel::KX::Battle
