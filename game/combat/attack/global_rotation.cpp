#include "game/combat/attack/global_rotation.h"
#include "framework/content/factory/json_table.h"
#include "game/battle/math/battle_math_utils.h"

namespace Korvastel::KX::Battle {

void GlobalProjectileRotationAttackHandler::HandleLaunch(AttackLaunchData& attack) {
    for (size_t i = 0; i < attack.elements.size(); ++i)
        if (auto& launch = attack.elements[i].launchData) launch->rotation = GetRotation(static_cast<int32_t>(i));
}
Quaternion GlobalProjectileRotationAttackHandler::GetRotation(int32_t index) const {
    return BattleMathUtils::GetRotation(startAngle + angleStep * static_cast<float>(AttackLaunchUtils::GetFanPlace(index)));
}

KORVASTEL_JSON(GlobalProjectileRotationAttackHandler) {
    json.Key("startAngle", &GlobalProjectileRotationAttackHandler::startAngle);
    json.Key("angleStep", &GlobalProjectileRotationAttackHandler::angleStep);
}

} // namespace Korvastel::KX::Battle
