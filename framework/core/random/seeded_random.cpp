#include "framework/core/random/seeded_random.h"
#include <limits>

namespace Korvastel {

static constexpr int32_t Most = std::numeric_limits<int32_t>::max();

static int32_t Subtract(int32_t a, int32_t b) {
    auto difference = static_cast<int32_t>(static_cast<uint32_t>(a) - static_cast<uint32_t>(b));
    return difference < 0 ? difference + Most : difference;
}

SeededRandom::SeededRandom(int32_t seed) {
    int32_t size = seed == std::numeric_limits<int32_t>::min() ? Most : seed < 0 ? -seed : seed;
    int32_t last = 161803398 - size, next = 1;
    _state[55] = last;
    for (uint32_t i = 1; i < 55; ++i) {
        int32_t& place = _state[21 * i % 55];
        place = next;
        next = Subtract(last, next);
        last = place;
    }
    for (int round = 0; round < 4; ++round)
        for (uint32_t i = 1; i < 56; ++i) _state[i] = Subtract(_state[i], _state[1 + (i + 30) % 55]);
}

int32_t SeededRandom::Next() {
    _at = _at % 55 + 1;
    _ahead = _ahead % 55 + 1;
    auto value = static_cast<int32_t>(static_cast<uint32_t>(_state[_at]) - static_cast<uint32_t>(_state[_ahead]));
    if (value == Most) --value;
    if (value < 0) value += Most;
    return _state[_at] = value;
}

} // namespace Korvastel
