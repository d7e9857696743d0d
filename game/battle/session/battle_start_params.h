#pragma once
#include "framework/core/components/component_storage.h"
#include "game/battle/game_mechanic.h"

namespace Korvastel::KX::Battle {

// What a battle is made from.
class BattleStartParams : public Object {
public:
    Components::ComponentStorage componentStorage; // the session gets these when it is created
    void AddComponent(const ObjectPtr& component, int32_t priority) { componentStorage.Add(component, priority); }
};

// Changes a battle before it starts. Those that are app components change every one.
class IBattleStartParamsModifier : public virtual IGameMechanic {
public:
    virtual void Apply(BattleStartParams& battleStartParams) = 0;
};

} // namespace Korvastel::KX::Battle
