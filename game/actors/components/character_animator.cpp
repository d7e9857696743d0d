#include "game/actors/components/character_animator.h"
#include "game/actors/components/moving.h"

namespace Korvastel::KX::Battle {

void CharacterAnimatorComponent::Initialize() {
    _animator = actor()->sceneObject().GetBelow<Animator>();
    ResetAttackTime();
}

void CharacterAnimatorComponent::ResetAttackTime() {
    _baseAttackTime = 1;
    auto* controller = _animator ? _animator->controller() : nullptr;
    if (!controller) return;
    for (auto& state : controller->shared()->states) {
        if (!state.clip || state.clip->name() != AttackAnimationName) continue;
        auto* clip = controller->ClipOf(state);
        auto shoot = std::ranges::find(clip->events, "Shoot", &ClipEvent::function);
        _baseAttackTime = shoot == clip->events.end() ? clip->length : shoot->time;
        return;
    }
}

void CharacterAnimatorComponent::PlayAttack(float attackDelay) {
    constexpr float fastest = 20; // a clip without a delay would take no time at all
    if (!_animator) return;
    _animator->SetFloat("AttackSpeed", attackDelay > 0 ? std::min(_baseAttackTime / attackDelay, fastest) : fastest);
    _animator->SetTrigger("Attack");
}
void CharacterAnimatorComponent::SetLoopAction(bool enabled) {
    if (!_animator) return;
    if (enabled) _animator->SetTrigger("LoopAction");
    _animator->SetBool("IsLoopAction", enabled);
}
void CharacterAnimatorComponent::SetMoving(bool isMoving) {
    if (_animator) _animator->SetBool("IsMoving", isMoving);
}
void CharacterAnimatorComponent::Update() {
    auto* moving = actor()->componentStorage().Get<MovingRuntimeComponent>();
    SetMoving(moving && moving->control && moving->control->IsMoving());
}
void CharacterAnimatorComponent::Death() {
    if (!_animator) return;
    _animator->SetBool("IsDeath", true);
    _animator->SetTrigger("Death");
}
void CharacterAnimatorComponent::Revive() {
    if (!_animator) return;
    _animator->SetTrigger("Revive");
    _animator->SetBool("IsDeath", false);
}

} // namespace Korvastel::KX::Battle
