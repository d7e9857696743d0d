#pragma once
#include "game/ai/phases/move_phase.h"

namespace Korvastel::KX::Battle::AI {

// Turns by some angle to either side, then goes straight on.
class RandomMoveBehaviour : public BaseMoveBehaviour, public virtual IUpdatable {
public:
    BehaviourDuration duration;
    float minAngle = 0, maxAngle = 0; // degrees
    bool stopOnCollision = false;     // but not within the first half second
    bool isActive() const override { return duration.isActive() && !_forceStop; }
    void Update() override;
protected:
    void OnStart(IBattleActor& actor) override;
private:
    bool _forceStop = false;
    BehaviourDuration _minDuration;
};

} // namespace Korvastel::KX::Battle::AI
