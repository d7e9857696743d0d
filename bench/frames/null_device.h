#pragma once
#include <cstdint>

namespace Korvastel::Bench {

struct NullDevice {
    static inline uint64_t calls = 0, drawCalls = 0; // all, and those that draw
};

} // namespace Korvastel::Bench
