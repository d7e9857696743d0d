#pragma once
#include "game/ai/phases/move_phase.h"

namespace Korvastel::KX::Battle::AI {

// Walks up to its target, and turns after it from time to time.
class MoveToTargetBehaviour : public BaseMoveBehaviour, public virtual IUpdatable {
public:
    float minDistance = 0; // where it is there
    float minDuration = 0;
    float directionUpdateDelay = 0; // seconds
    float directionUpdateAngle = 0; // degrees
    std::shared_ptr<ITargetDetector> targetDetector = CreateDefaultTargetDetector();
    bool isActive() const override { return _target && !IsTargetReached(); }
    bool IsTargetReached() const;
    void Update() override;
protected:
    void OnStart(IBattleActor& actor) override;
private:
    Vector2 OffsetToTarget() const { return (_target->transform().position() - actor()->transform().position()).xy(); }
    Ref<IBattleActor> _target;
    float _distance = 0;
    BehaviourDuration _directionCooldown;
};

} // namespace Korvastel::KX::Battle::AI
