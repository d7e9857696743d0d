#pragma once
#include "game/actors/actors/battle_actor.h"

namespace Korvastel::KX::Battle::AI {

// Chooses the character's target.
class ITargetDetector : public virtual Interface {
public:
    virtual IBattleActor* DetectTarget(IBattleActor& owner) = 0;
};

// The nearest enemy.
class SimpleTargetDetector : public Object, public virtual ITargetDetector {
public:
    float range = 100;
    IBattleActor* DetectTarget(IBattleActor& owner) override;
};

std::shared_ptr<ITargetDetector> CreateDefaultTargetDetector();

} // namespace Korvastel::KX::Battle::AI
