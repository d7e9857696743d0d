#pragma once
#include "game/combat/attack/attack_launch.h"

namespace Korvastel::KX::Battle {

// Fans the shots out around a fixed direction, wherever the shooter looks.
class GlobalProjectileRotationAttackHandler : public Object, public virtual IAttackLaunchHandler {
public:
    float startAngle = 0, angleStep = 0; // degrees
    void HandleLaunch(AttackLaunchData& attack) override;
    Quaternion GetRotation(int32_t index) const;
};

} // namespace Korvastel::KX::Battle
