#include "game/ai/phases/moving/moving_control.h"
#include "game/app/logging/debug_utils.h"
#include "game/basics/tools/battle_math_utils.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Battle::AI::BehaviourUtils {

static MovingRuntimeComponent* MovingOf(IBattleActor& actor) { return actor.componentStorage().Get<MovingRuntimeComponent>(); }

Vector2 GetCurrentDirection(IBattleActor& actor) { return BattleMathUtils::GetDirection(actor.transform().rotation()); }

void SetMovingControl(IBattleActor& actor, IMovementControl& control) {
    if (auto* moving = MovingOf(actor))
        moving->control = &control;
    else
        DebugUtils::LogFormat(DebugLevel::Warning, "Character {0} has no moving component", actor.id());
}
void ClearMovingControl(IBattleActor& actor) {
    if (auto* moving = MovingOf(actor)) moving->control = nullptr;
}

void SetMoveSpeed(IBattleActor& actor, const std::shared_ptr<Stats::IStatValue>& speed) {
    if (auto* moving = MovingOf(actor)) moving->moveSpeedStat = speed;
}
void RestoreMovespeed(IBattleActor& actor) {
    if (auto* moving = MovingOf(actor)) moving->moveSpeedStat = actor.stats().GetStat(Stats::StatUtils::Map().moveSpeedInfo);
}

} // namespace Korvastel::KX::Battle::AI::BehaviourUtils
