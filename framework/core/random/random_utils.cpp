#include "framework/core/random/random_utils.h"

namespace Korvastel::Utils {

float RandomUtils::RandomValueBySeed(int32_t seed) {
    constexpr int32_t modulus = 100003621;
    return Clamp01(static_cast<float>(std::abs(seed % modulus)) / static_cast<float>(modulus));
}

} // namespace Korvastel::Utils
