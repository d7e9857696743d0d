#include "game/combat/attack/target_marker.h"
#include "game/actors/actors/actor_utils.h"
#include "game/combat/attack/player_attack.h"

namespace Korvastel::KX::Battle {

void TargetMarker::Update() {
    auto* attack = ActorUtils::IsAliveActor(actor) ? ActorUtils::GetRuntimeComponent<PlayerAttackComponent>(*actor) : nullptr;
    auto* target = attack ? attack->target() : nullptr;
    attachmentTransform->sceneObject().SetActive(target);
    if (target) attachmentTransform->setPosition(target->transform().position().xy());
}

} // namespace Korvastel::KX::Battle
