#pragma once
#include "game/ai/behaviour/behaviour_machine.h"
#include "game/ai/behaviour/target_detector.h"
#include "game/ai/phases/moving/direction_filter.h"
#include "game/ai/phases/moving/moving_control.h"
#include "game/basics/tools/behaviour_duration.h"

namespace Korvastel::KX::Battle::AI {

// The base of phases that walk: while one runs, the character goes where it points.
class BaseMoveBehaviour : public Object, public virtual IBehaviourPhase, public virtual IMovementControl {
public:
    DirectionFilters movementFilters;
    float moveSpeedMultiplier = 1;

    void Start(IBattleActor& actor) final;
    void Stop(IBattleActor& actor) final;
    bool IsMoving() const override { return true; }
    Vector2 GetDirection() const override { return _direction.sqrMagnitude() > 1 ? _direction.normalized() : _direction; }
    Vector2 direction() const { return _direction; }
    void SetDirection(Vector2 direction) { _direction = Filter(movementFilters, direction); }
protected:
    virtual void OnStart(IBattleActor& /*actor*/) {}
    virtual void OnStop(IBattleActor& /*actor*/) {}
    IBattleActor* actor() const { return _actor.get(); }
    Body* rigidbody() const { return _body.get(); }
    bool HasContacts() const;
private:
    Ref<IBattleActor> _actor;
    Ref<Body> _body;
    Vector2 _direction;
    std::shared_ptr<Stats::DynamicStatModifier> _moveSpeedModifier = Make<Stats::DynamicStatModifier>();
};

} // namespace Korvastel::KX::Battle::AI
