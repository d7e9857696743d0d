#include "game/combat/hits/handlers/impulse.h"
#include "game/actors/actors/character_controller.h"
#include "game/actors/components/moving.h"
#include "game/actors/stats/stat_utils.h"

namespace Korvastel::KX::Battle {

void HitHandlerImpulse::HandleHit(HitData& hit) {
    auto* character = Cast<BattleCharacterController>(hit.targetActor.get());
    auto* impulses = character ? character->componentStorage().Get<CharacterImpulseComponent>() : nullptr;
    if (!impulses) return;
    float power = hit.hitSource ? Stats::StatUtils::GetStatValue(hit.hitSource->stats(), Stats::StatUtils::Map().attackImpulseInfo) : 0;
    impulses->AddImpulse(hit.direction.xy() * (power * force));
}

KORVASTEL_TYPE(HitImpulseModifierInfo, "Korvastel.KX") { type.Field("force", &HitImpulseModifierInfo::force); }

} // namespace Korvastel::KX::Battle
