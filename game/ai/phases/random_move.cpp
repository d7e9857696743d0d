#include "game/ai/phases/random_move.h"
#include "framework/content/factory/json_table.h"
#include "framework/core/random/random_utils.h"
#include "game/battle/math/battle_math_utils.h"

namespace Korvastel::KX::Battle::AI {

void RandomMoveBehaviour::OnStart(IBattleActor& actor) {
    duration.Restart();
    float angle = Random::Range(minAngle, maxAngle);
    SetDirection(BattleMathUtils::Rotate(BehaviourUtils::GetCurrentDirection(actor), Utils::RandomUtils::IsChance(0.5f) ? angle : -angle));
    _forceStop = false;
    _minDuration.Restart(0.5f);
}
void RandomMoveBehaviour::Update() {
    if (stopOnCollision && !_minDuration.isActive() && HasContacts()) _forceStop = true;
}

KORVASTEL_JSON(RandomMoveBehaviour) {
    json.Base<BaseMoveBehaviour>();
    json.Key("duration", &RandomMoveBehaviour::duration).Needed();
    json.Key("minAngle", &RandomMoveBehaviour::minAngle);
    json.Key("maxAngle", &RandomMoveBehaviour::maxAngle, 180);
    json.Key("stopOnCollision", &RandomMoveBehaviour::stopOnCollision);
}

} // namespace Korvastel::KX::Battle::AI
