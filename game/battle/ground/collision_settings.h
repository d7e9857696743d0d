#pragma once
#include "game/actors/actors/battle_actor.h"

namespace Korvastel::KX::Battle {

// What a character can pass. Call UpdateSettings() after changing it.
class CharacterCollisionSettingsComponent : public ActorComponent {
public:
    bool fly = false; // over obstacles
    bool jump = false; // over obstacles and characters
    bool ignoreAllies = false, ignoreOpponents = false;
    void UpdateSettings();
};

} // namespace Korvastel::KX::Battle
