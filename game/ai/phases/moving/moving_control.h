#pragma once
#include "game/actors/components/moving.h"

// How phases take hold of a character's legs.
namespace Korvastel::KX::Battle::AI::BehaviourUtils {

Vector2 GetCurrentDirection(IBattleActor& actor); // that he faces

void SetMovingControl(IBattleActor& actor, IMovementControl& control);
void ClearMovingControl(IBattleActor& actor);

// Hundredths of a unit per second. Until it is restored his own speed, with all that slows or hastens him, counts for nothing.
void SetMoveSpeed(IBattleActor& actor, const std::shared_ptr<Stats::IStatValue>& speed);
void RestoreMovespeed(IBattleActor& actor);

} // namespace Korvastel::KX::Battle::AI::BehaviourUtils
