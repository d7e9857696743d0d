#include "game/combat/hits/handlers/instant_kill.h"
#include "framework/core/random/random_utils.h"
#include "game/actors/actors/character_controller.h"
#include "game/battle/events/battle_event_controller.h"
#include "game/battle/events/character_events.h"

namespace Korvastel::KX::Battle {

void HitHandlerInstantKill::HandleHit(HitData& hit) {
    if (hit.targetActor && CanKill(*hit.targetActor) && Utils::RandomUtils::IsChance(chance))
        BattleEventController::Queue(Make<KillCharacterBattleEvent>(*hit.targetActor));
}
// Of all actors only characters and obstacles die.
bool HitHandlerInstantKill::CanKill(IBattleActor& target) const {
    if (auto* victim = Cast<BattleCharacterController>(&target)) return character && victim->category != CharacterCategory::Boss;
    return obstacle && Cast<IDeathHandler>(&target);
}

} // namespace Korvastel::KX::Battle
