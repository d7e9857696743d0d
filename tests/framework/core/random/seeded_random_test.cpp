#include "framework/core/random/seeded_random.h"
#include <gtest/gtest.h>

namespace Korvastel {

TEST(SeededRandom, DrawsTheSameEverywhere) {
    const std::pair<int32_t, std::array<int32_t, 4>> cases[] = {
        {0, {1559595546, 1755192844, 1649316166, 1198642031}},
        {42, {1434747710, 302596119, 269548474, 1122627734}},
        {-42, {1434747710, 302596119, 269548474, 1122627734}},
        {2000000000, {224431583, 2141996799, 1553033465, 1565626964}},
    };
    for (auto& [seed, values] : cases) {
        SeededRandom random(seed);
        for (int32_t value : values) EXPECT_EQ(random.Next(), value) << seed;
    }
    for (int32_t seed : {INT32_MIN, INT32_MAX}) {
        SeededRandom random(seed);
        for (int i = 0; i < 1000; ++i) {
            int32_t value = random.Next();
            EXPECT_TRUE(value >= 0 && value < INT32_MAX) << value;
        }
    }
}

} // namespace Korvastel
