#pragma once
#include "engine/math/rounding.h"

namespace Korvastel {

// For sums of what the player has: beyond an end of the range stands the end.
constexpr int32_t Saturate(int64_t value) {
    return static_cast<int32_t>(Clamp<int64_t>(value, std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()));
}

} // namespace Korvastel
