#include "game/actors/actors/actor_utils.h"
#include "game/actors/components/death_effect.h"
#include "game/actors/spawn/spawn_request.h"

namespace Korvastel::KX::Battle {

class CharacterDeathEffectInitializer : public Component, public virtual IBattleCharacterInitializer {
public:
    Ref<SceneObject> deathEffectTemplate;
    float deathLength = 0, destroyDelay = 1; // seconds
    void Init(CharacterSpawnProcess& process) override {
        if (process.category() != CharacterCategory::Enemy && process.category() != CharacterCategory::Boss) return;
        auto& effect = ActorUtils::AddRuntimeComponent<CharacterDeathEffectComponent>(*process.characterController);
        effect.deathEffectTemplate = deathEffectTemplate;
        effect.deathLength = deathLength;
        effect.destroyDelay = destroyDelay;
    }
};

KORVASTEL_TYPE(CharacterDeathEffectInitializer, "Korvastel.KX") {
    type.Field("deathEffectTemplate", &CharacterDeathEffectInitializer::deathEffectTemplate);
    type.Field("deathLength", &CharacterDeathEffectInitializer::deathLength);
    type.Field("destroyDelay", &CharacterDeathEffectInitializer::destroyDelay);
}

} // namespace Korvastel::KX::Battle
