#include "game/ai/phases/move_to_target.h"
#include "framework/content/factory/json_table.h"
#include "game/battle/math/battle_math_utils.h"

namespace Korvastel::KX::Battle::AI {

void MoveToTargetBehaviour::OnStart(IBattleActor& actor) {
    SetDirection(BehaviourUtils::GetCurrentDirection(actor));
    _directionCooldown.Clear();
    _target = targetDetector->DetectTarget(actor);
    _distance = _target ? OffsetToTarget().magnitude() : 0; // a parent may ask before the first update
}
void MoveToTargetBehaviour::Update() {
    if (!_target || !actor()) return;
    Vector2 offset = OffsetToTarget();
    _distance = offset.magnitude();
    if (BattleMathUtils::Angle(offset, direction()) <= directionUpdateAngle || _directionCooldown.isActive()) return;
    SetDirection(offset.normalized());
    _directionCooldown.Restart(directionUpdateDelay);
}
bool MoveToTargetBehaviour::IsTargetReached() const {
    return _distance <= minDistance && BattleMathUtils::Angle(direction(), BehaviourUtils::GetCurrentDirection(*actor())) < 1;
}

KORVASTEL_JSON(MoveToTargetBehaviour) {
    json.Base<BaseMoveBehaviour>();
    json.Key("minDistance", &MoveToTargetBehaviour::minDistance).Needed();
    json.Key("minDuration", &MoveToTargetBehaviour::minDuration);
    json.Key("directionUpdateDelay", &MoveToTargetBehaviour::directionUpdateDelay);
    json.Key("directionUpdateAngle", &MoveToTargetBehaviour::directionUpdateAngle);
}

} // namespace Korvastel::KX::Battle::AI
