#pragma once
#include "engine/math/vector.h"

namespace Korvastel {

// One generator for what need not be repeated. Everything repeatable draws from seeds of its own.
class Random {
public:
    static float value();                     // 0 to 1, both included
    static float Range(float from, float to); // both included
    static int32_t Range(int32_t from, int32_t to); // `to` excluded; equal bounds give that number
    static Vector2 insideUnitCircle();
    static uint32_t bits();
    static void Seed(uint64_t seed); // for tests
};

} // namespace Korvastel
