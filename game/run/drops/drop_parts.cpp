#include "game/run/drops/drop_parts.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/components/sfx.h"
#include "game/app/logging/debug_utils.h"
#include "game/basics/tools/battle_math_utils.h"
#include "game/basics/tools/dispatch.h"

namespace Korvastel::KX::Battle {

void DropItemController::Clear() {
    componentStorage().Clear();
    stats().Clear();
    setId({});
}
void DropItemController::OnFrame() {
    Dispatch<IUpdatable>(componentStorage(), "Update", [](IUpdatable& part) { part.Update(); });
}

AnimationCurve HopCurve() { return AnimationCurve({{0, 0}, {0.5f, 1}, {1, 0}}); }

void DropMovementComponent::MoveTo(Transform* point, Vector3 offset, float length, const Callback<>& callback) {
    _isMoving = true;
    _startPosition = actor()->transform().position();
    _point = point;
    _offset = offset;
    _callback = callback;
    _duration.Restart(length);
}
void DropMovementComponent::Update() {
    if (!_isMoving) return;
    Vector3 target = _point ? _point->position() + _offset : _offset;
    float progress = _duration.isActive() ? _duration.progress() : 1;
    Vector3 position = Lerp(_startPosition, target, progress);
    actor()->transform().setPosition(BattleMathUtils::SetHeight(position, heightCurve.Evaluate(progress) * maxHeight));
    if (!_duration.isActive()) OnFinishMove();
}
void DropMovementComponent::OnFinishMove() {
    _isMoving = false;
    std::exchange(_callback, {})();
}

void DropApplierComponent::Apply(IBattleActor* actor) {
    if (!dropItem) return DebugUtils::LogFormat(DebugLevel::Warning, "No drop item");
    if (!actor) return DebugUtils::LogFormat(DebugLevel::Warning, "No actor for drop item");
    dropItem->Apply(*actor);
    if (auto* sfx = ActorUtils::GetRuntimeComponent<CharacterSfxComponent>(*actor)) sfx->DropCollected();
}

KORVASTEL_TYPE(DropItemController, "Korvastel.KX") {}
KORVASTEL_TYPE(DropItemAnimation, "Korvastel.KX") {
    type.Field("collectClip", &DropItemAnimation::collectClip);
    type.Property("isCollecting", &DropItemAnimation::isCollecting, &DropItemAnimation::setIsCollecting);
}

} // namespace Korvastel::KX::Battle
