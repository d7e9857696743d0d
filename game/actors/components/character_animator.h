#pragma once
#include "engine/animation/animator.h"
#include "game/actors/actors/actor_hooks.h"

namespace Korvastel::KX::Battle {

// Tells the animator of a character's model what he does. A character without one does it without being seen to.
class CharacterAnimatorComponent : public ActorComponent,
                                   public virtual IUpdatable,
                                   public virtual IDeathHandler,
                                   public virtual IReviveHandler {
public:
    static constexpr const char* AttackAnimationName = "Attack";
    Animator* animator() const { return _animator.get(); }

    void Initialize();
    void ResetAttackTime();              // when the attack's clip may have changed
    void PlayAttack(float attackDelay);  // its moment of the shot comes after so many seconds
    void SetLoopAction(bool enabled);
    void SetMoving(bool isMoving);
    void Update() override;
    void Death() override;
    void Revive() override;
private:
    Ref<Animator> _animator;
    float _baseAttackTime = 1; // seconds from the clip's start to its event "Shoot"
};

} // namespace Korvastel::KX::Battle
