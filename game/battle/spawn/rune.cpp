#include "game/battle/spawn/rune.h"
#include "engine/scene/guard.h"
#include "framework/core/routines/component_routine_utils.h"
#include "game/actors/actors/character_controller.h"

namespace Korvastel::KX::Battle {

void RuneComponent::OnOverlapBegin(Collider& other) {
    auto* character = other.sceneObject().GetAbove<BattleCharacterController>();
    if (!character || character->category != CharacterCategory::Player) return;
    Utils::ComponentRoutineUtils::WaitForEndOfFrame(*this, [this, character = Ref(character)] {
        if (character) Handle(*character);
    });
}

void RuneComponent::Handle(IBattleActor& actor) {
    if (std::exchange(_done, true)) return;
    Guard(this, "Apply", [&] { Apply(actor); });
    sceneObject().Destroy();
}

KORVASTEL_TYPE(RuneInfo, "Korvastel.KX") {}
KORVASTEL_TYPE(RuneMap, "Korvastel.KX") {
    type.Field("healRuneInfo", &RuneMap::healRuneInfo).NotNull();
    type.Field("sessionBonusRuneInfo", &RuneMap::sessionBonusRuneInfo).NotNull();
}
} // namespace Korvastel::KX::Battle
