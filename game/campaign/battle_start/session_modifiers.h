#pragma once
#include "game/basics/hooks/battle_start_params.h"

// What every kind of battle applies before it starts.
namespace Korvastel::KX::Battle {

// All those that are services of the app.
class AppBattleParamsModifier : public Object, public virtual IBattleStartParamsModifier {
public:
    void Apply(BattleStartParams& battleStartParams) override;
};

class BattleComponentInjectionModifier : public Object, public virtual IBattleStartParamsModifier {
public:
    BattleComponentInjectionModifier(ObjectPtr component, int32_t priority) : component(std::move(component)), priority(priority) {}
    ObjectPtr component;
    int32_t priority;
    void Apply(BattleStartParams& battleStartParams) override { battleStartParams.AddComponent(component, priority); }
};

// The result screen, and the way back to the menu.
class BattleDefaultExitComponentApplier : public Object, public virtual IBattleStartParamsModifier {
public:
    void Apply(BattleStartParams& battleStartParams) override;
};

} // namespace Korvastel::KX::Battle
