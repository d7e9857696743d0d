#include "engine/value/decimal.h"
#include <cstdio>

namespace Korvastel {

std::string Decimal::ToString() const {
    uint64_t size = millionths < 0 ? 0 - static_cast<uint64_t>(millionths) : static_cast<uint64_t>(millionths);
    char text[32];
    int length = std::snprintf(text, sizeof text, "%s%llu.%06llu", millionths < 0 ? "-" : "", static_cast<unsigned long long>(size / 1'000'000),
                               static_cast<unsigned long long>(size % 1'000'000));
    std::string result(text, static_cast<size_t>(length));
    size_t shortest = result.size() - 4; // two places stay
    result.resize(std::max(result.find_last_not_of('0') + 1, shortest));
    return result;
}

} // namespace Korvastel
