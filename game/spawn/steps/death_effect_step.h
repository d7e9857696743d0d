#pragma once
#include "game/actors/components/effects.h"
#include "game/battle/spawn/spawn_request.h"

namespace Korvastel::KX::Battle {

// How enemies go, and how the player comes back. What breaks in other ways asks it for its settings.
class CharacterDeathEffectInitializer : public Component, public virtual IBattleCharacterInitializer {
public:
    Ref<SceneObject> deathEffectTemplate, reviveEffectTemplate;
    float deathLength = 0, destroyDelay = 1; // seconds
    void Init(CharacterSpawnProcess& process) override;
    CharacterDeathEffectComponent& InitializeDeathEffect(IBattleActor& actor) const;
    CharacterReviveEffectComponent& InitializeReviveEffect(IBattleActor& actor) const;
    // The one of the battle, with another effect. Nothing without a battle.
    static void InitializeCustomDeathEffect(IBattleActor& actor, const Ref<SceneObject>& deathEffectTemplate);
};

} // namespace Korvastel::KX::Battle
