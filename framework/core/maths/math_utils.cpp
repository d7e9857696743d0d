#include "framework/core/maths/math_utils.h"

namespace Korvastel::Utils {

float MathUtils::NormalizeAngle(float angle) {
    float turned = Clamp(angle - std::floor(angle / 360) * 360, 0.0f, 360.0f);
    return turned > 180 ? turned - 360 : turned;
}

float MathUtils::CalculateAngleInLoop(int32_t index, int32_t count) {
    return count == 0 ? 0 : Clamp01(static_cast<float>(index) / static_cast<float>(count)) * 360;
}

Vector2 MathUtils::CalculateOffsetInCircle(float degrees) {
    float radians = degrees * DegreesToRadians;
    return {std::cos(radians), std::sin(radians)};
}

static bool Approximately(float p, float q) {
    constexpr float smallest = std::numeric_limits<float>::denorm_min();
    return std::abs(q - p) < std::max(0.000001f * std::max(std::abs(p), std::abs(q)), smallest * 8);
}
static float Inverse(float value) { return value == 0 ? 0 : 1 / value; }

bool Vector2Utils::Approximately(Vector2 a, Vector2 b) { return Utils::Approximately(a.x, b.x) && Utils::Approximately(a.y, b.y); }
Vector2 Vector2Utils::InverseValues(Vector2 v) { return {Inverse(v.x), Inverse(v.y)}; }
Vector3 Vector3Utils::InverseValues(Vector3 v) { return {Inverse(v.x), Inverse(v.y), Inverse(v.z)}; }

} // namespace Korvastel::Utils
