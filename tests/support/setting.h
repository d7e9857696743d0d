#pragma once
#include <cstdlib>
#include <string>

namespace Korvastel::Test {

// From the command line: SEED=7 ./check runs
inline std::string Setting(const char* name, const char* other) {
    auto* text = std::getenv(name);
    return text ? text : other;
}

} // namespace Korvastel::Test
