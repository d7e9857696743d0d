#include "game/spawn/steps/death_effect_step.h"
#include "engine/scene/scenes.h"
#include "game/actors/actors/actor_utils.h"

namespace Korvastel::KX::Battle {

void CharacterDeathEffectInitializer::Init(CharacterSpawnProcess& process) {
    if (process.category() == CharacterCategory::Enemy || process.category() == CharacterCategory::Boss)
        InitializeDeathEffect(*process.characterController);
    if (process.isPlayer()) InitializeReviveEffect(*process.characterController);
}
CharacterDeathEffectComponent& CharacterDeathEffectInitializer::InitializeDeathEffect(IBattleActor& actor) const {
    auto& effect = ActorUtils::AddRuntimeComponent<CharacterDeathEffectComponent>(actor);
    effect.deathEffectTemplate = deathEffectTemplate;
    effect.deathLength = deathLength;
    effect.destroyDelay = destroyDelay;
    return effect;
}
CharacterReviveEffectComponent& CharacterDeathEffectInitializer::InitializeReviveEffect(IBattleActor& actor) const {
    auto& effect = ActorUtils::AddRuntimeComponent<CharacterReviveEffectComponent>(actor);
    effect.reviveEffectTemplate = reviveEffectTemplate;
    return effect;
}
void CharacterDeathEffectInitializer::InitializeCustomDeathEffect(IBattleActor& actor, const Ref<SceneObject>& deathEffectTemplate) {
    if (auto* initializer = Scenes::Find<CharacterDeathEffectInitializer>())
        initializer->InitializeDeathEffect(actor).deathEffectTemplate = deathEffectTemplate;
}

KORVASTEL_TYPE(CharacterDeathEffectInitializer, "Korvastel.KX") {
    type.Field("deathEffectTemplate", &CharacterDeathEffectInitializer::deathEffectTemplate);
    type.Field("deathLength", &CharacterDeathEffectInitializer::deathLength);
    type.Field("destroyDelay", &CharacterDeathEffectInitializer::destroyDelay);
    type.Field("reviveEffectTemplate", &CharacterDeathEffectInitializer::reviveEffectTemplate);
}

} // namespace Korvastel::KX::Battle
