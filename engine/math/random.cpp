#include "engine/math/random.h"
#include <random>

namespace Korvastel {

RandomSeries& Random::Shared() {
    static RandomSeries shared((static_cast<uint64_t>(std::random_device()()) << 32) | std::random_device()());
    return shared;
}

uint32_t RandomSeries::bits() { // splitmix64, the upper half
    uint64_t z = _state += 0x9E3779B97F4A7C15u;
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9u;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EBu;
    return static_cast<uint32_t>((z ^ (z >> 31)) >> 32);
}

float RandomSeries::value() { return static_cast<float>(bits() >> 8) / static_cast<float>(0xFFFFFF); }
float RandomSeries::Range(float from, float to) { return from + (to - from) * value(); }
int32_t RandomSeries::Range(int32_t from, int32_t to) {
    if (from == to) return from;
    if (from > to) std::swap(from, to);
    uint64_t span = static_cast<uint64_t>(static_cast<int64_t>(to) - from);
    return static_cast<int32_t>(from + static_cast<int64_t>((bits() * span) >> 32));
}
Vector2 RandomSeries::insideUnitCircle() {
    while (true) {
        Vector2 point{Range(-1.0f, 1.0f), Range(-1.0f, 1.0f)}; // braces fix the order of the draws, which parentheses leave to the compiler
        if (point.sqrMagnitude() <= 1) return point;
    }
}

} // namespace Korvastel
