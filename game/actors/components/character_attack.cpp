#include "game/actors/components/character_attack.h"
#include "engine/time/clock.h"
#include "framework/core/debugging/gizmos_utils.h"
#include "game/actors/components/character_animator.h"

namespace Korvastel::KX::Battle {

float CharacterAttackUpdater::cooldown() const {
    if (_waitForShot) return 1;
    return shotDelay > 0 ? Clamp01(1 - static_cast<float>(_nextShotAt - Time::now()) / shotDelay) : 0;
}

void CharacterAttackUpdater::Initialize() { _animatorComponent = actor()->componentStorage().Get<CharacterAnimatorComponent>(); }

void CharacterAttackUpdater::Update() {
    if (enabled) {
        RunCycle();
    } else {
        _shotCount = 0;
        _waitForShot = false;
    }
    MarkAsChanged();
}

void CharacterAttackUpdater::RunCycle() {
    double now = Time::now();
    if (!_waitForShot) {
        if (now < _nextShotAt || !std::isfinite(shotDuration + shotDelay)) return;
        StartAnimation();
        _waitForShot = true;
        _shotAt = now + shotDuration;
    }
    if (now < _shotAt) return;
    _waitForShot = false;
    _nextShotAt = _shotAt + shotDelay;
    DoShot();
}
void CharacterAttackUpdater::DoShot() {
    if (shoot) shoot();
    ++_shotCount;
}
void CharacterAttackUpdater::StartAnimation() {
    if (_hasAnimation && loopAnimation) return;
    if (_animatorComponent) _animatorComponent->PlayAttack(shotDuration);
    _hasAnimation = true;
}
void CharacterAttackUpdater::Reset() {
    _waitForShot = _hasAnimation = false;
    _nextShotAt = _shotAt = 0;
}

void CharacterAttackAimComponent::OnDrawGizmos(bool isSelected) {
    if (!_hasTarget) return;
    float alpha = isSelected ? 1 : 0.15f;
    Color color = actor()->faction() == CharacterFaction::Player ? Color(0.3f, 0.5f, 1, alpha) : Color(1, 0.2f, 0.2f, alpha);
    Extended::GizmosUtils::DrawCircle(Vector3(_targetPosition), 1, color);
    Extended::GizmosUtils::DrawLine(Vector3(actor()->transform().position().xy()), Vector3(_targetPosition), color);
}

KORVASTEL_TYPE(CharacterAttackUpdater, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
