#include "game/actors/actors/actor_utils.h"
#include "game/actors/components/character_animator.h"
#include "game/actors/spawn/spawn_request.h"

namespace Korvastel::KX::Battle {

class CharacterAnimationInitializer : public Component, public virtual IBattleCharacterInitializer {
public:
    void Init(CharacterSpawnProcess& process) override {
        ActorUtils::AddRuntimeComponent<CharacterAnimatorComponent>(*process.characterController).Initialize();
    }
};

KORVASTEL_TYPE(CharacterAnimationInitializer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
