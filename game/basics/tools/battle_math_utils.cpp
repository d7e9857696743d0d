#include "game/basics/tools/battle_math_utils.h"
#include <numbers>

namespace Korvastel::KX::Battle::BattleMathUtils {

float SignedAngle(Vector2 a, Vector2 b) {
    float angle = std::atan2(Cross(a, b), Dot(a, b)) * (180 / std::numbers::pi_v<float>);
    return angle <= -180 ? 180 : angle;
}

} // namespace Korvastel::KX::Battle::BattleMathUtils
