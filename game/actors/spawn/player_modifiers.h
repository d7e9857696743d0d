#pragma once
#include "game/actors/spawn/spawn_request.h"

namespace Korvastel::KX::Battle {

// Gives the player, when he appears, what he has gained outside of the battle.
class BattlePlayerModifierInitializer : public Object, public virtual IBattleCharacterInitializer {
public:
    void Add(IActorModifier& modifier) { _actorModifiers.push_back(&modifier); } // a content item
    void Init(CharacterSpawnProcess& process) override {
        if (!process.isPlayer()) return;
        for (auto* modifier : _actorModifiers) modifier->Apply(*process.characterController);
    }
private:
    std::vector<IActorModifier*> _actorModifiers;
};

} // namespace Korvastel::KX::Battle
