#pragma once
#include "game/ai/phases/attack_phase.h"
#include "game/combat/attack/attack_launch.h"

namespace Korvastel::KX::Battle::AI {

// A fan of shots. They hurt only when a launch modifier says so.
class MultiShotAttackBehaviour : public BaseAttackBehaviour {
public:
    ProjectileInfo* projectileInfo = nullptr;
    int32_t projectileCount = 1;
    float angleStep = 45, startAngle = 0; // degrees
    float projectileSpeed = 0, projectileLifeTime = 0;
    float distance = 0; // 0: as far as they get in their time
    std::vector<std::string> shootPointBones; // each of them fires a whole fan, its own way
    std::vector<std::shared_ptr<IAttackLaunchHandler>> attackLaunchHandlers;
    ProjectileLaunchModifiers projectileLaunchModifiers;
protected:
    void ReleaseAttack(IBattleActor& actor, Vector2 direction, const DamageData& damageData) override;
private:
    void Shoot(IBattleActor& actor, Transform& point, const Quaternion& rotation, const DamageData& damageData);
};

} // namespace Korvastel::KX::Battle::AI
