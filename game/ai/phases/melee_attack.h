#pragma once
#include "game/ai/phases/attack_phase.h"

namespace Korvastel::KX::Battle::AI {

// Hurts everybody in front of him, each once.
class MeleeAttackBehaviour : public BaseAttackBehaviour {
public:
    float radius = 0, distance = 0;
protected:
    void ReleaseAttack(IBattleActor& actor, Vector2 direction, const DamageData& damageData) override;
};

} // namespace Korvastel::KX::Battle::AI
