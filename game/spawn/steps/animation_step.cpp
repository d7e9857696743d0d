#include "game/actors/actors/actor_utils.h"
#include "game/actors/components/bounds.h"
#include "game/actors/components/character_animator.h"
#include "game/battle/spawn/spawn_request.h"

namespace Korvastel::KX::Battle {

class CharacterAnimationInitializer : public Component, public virtual IBattleCharacterInitializer {
public:
    void Init(CharacterSpawnProcess& process) override {
        auto& character = *process.characterController;
        auto& animation = ActorUtils::AddRuntimeComponent<CharacterAnimatorComponent>(character);
        animation.Initialize();
        if (process.isPlayer()) animation.Handle(process.characterSetup());
        auto& bounds = ActorUtils::AddRuntimeComponent<ActorBoundsComponent>(character);
        if (animation.animator()) bounds.root = &animation.animator()->sceneObject();
        bounds.Calculate();
    }
};

KORVASTEL_TYPE(CharacterAnimationInitializer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
