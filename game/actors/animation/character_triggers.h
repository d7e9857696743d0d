#pragma once
#include "game/actors/actors/battle_actor.h"

namespace Korvastel::KX::Characters {

// On a character's template: something that his behaviour sets off by its name.
class ICharacterTrigger : public virtual Interface {
public:
    virtual const std::string& trigger() const = 0;
    virtual void InvokeTrigger(Battle::IBattleActor& actor) = 0;
};

} // namespace Korvastel::KX::Characters
