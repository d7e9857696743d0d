#pragma once
#include "engine/scene/guard.h"
#include "game/actors/actors/actor_hooks.h"

namespace Korvastel::KX::Battle {

enum class CharacterStates : int32_t { Idle, Move, Attack, Death };

class CharacterStateComponent : public ActorComponent {
public:
    Event<> stateChanged;
    CharacterStates state() const { return _state; }
    void ChangeState(CharacterStates newState) {
        if (std::exchange(_state, newState) != newState) OnStateChanged();
    }
    void OnStateChanged() { GuardEach(stateChanged, this, "stateChanged"); }
private:
    CharacterStates _state = CharacterStates::Idle;
};

} // namespace Korvastel::KX::Battle
