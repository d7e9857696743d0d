#include "framework/core/random/random_utils.h"
#include <gtest/gtest.h>

namespace Korvastel::Utils {

constexpr int32_t Modulus = 100003621;

TEST(RandomUtils, DrawsBySeedTheSameEverywhere) {
    for (int32_t seed : {0, Modulus, -Modulus}) EXPECT_EQ(RandomUtils::RandomValueBySeed(seed), 0) << seed;
    for (int32_t seed : {Modulus - 1, 1 - Modulus}) EXPECT_EQ(RandomUtils::RandomValueBySeed(seed), 0.99999994f) << seed;
    EXPECT_EQ(RandomUtils::RandomValueBySeed(1), 1 / 100003624.0f);
    EXPECT_LT(RandomUtils::RandomValueBySeed(INT32_MIN), 1);
    EXPECT_EQ(RandomUtils::RangeBySeed(0, 10, Modulus - 1), 9);
    EXPECT_EQ(RandomUtils::RangeBySeed(1, 3, Modulus - 1), 3); // rounded up to its end
    EXPECT_EQ(RandomUtils::RangeBySeed(-5, 5, 12345), -4);
    EXPECT_TRUE(RandomUtils::IsChance(0.5f, 1));
    EXPECT_FALSE(RandomUtils::IsChance(0.5f, Modulus - 1));
}

TEST(RandomUtils, ShufflesWithinItsRange) {
    auto shuffled = [](int32_t start, int32_t count, int32_t seed) {
        std::string list = "01234";
        RandomUtils::ShuffleBySeed(list, start, count, seed);
        return list;
    };
    EXPECT_EQ(shuffled(0, 5, 0), "12340");
    EXPECT_EQ(shuffled(0, 5, 1), "12340");
    EXPECT_EQ(shuffled(3, 1, 7), "01234");
    EXPECT_EQ(shuffled(3, 0, 7), "01234");
    // The first draw lies at the very end, where rounding passes it.
    auto seed = static_cast<int32_t>((int64_t(Modulus - 1) - 1 - 16337) / 31);
    while (CommonUtils::MergeHashcode(seed, 1) % Modulus != Modulus - 1) ++seed;
    std::string list = "01234";
    RandomUtils::ShuffleBySeed(list, 1, 3, seed);
    EXPECT_EQ(list[0], '0');
    EXPECT_EQ(list[4], '4');
    std::sort(list.begin(), list.end());
    EXPECT_EQ(list, "01234");
}

TEST(RandomUtils, PicksByWeight) {
    struct Entry {
        char name;
        float weight;
    };
    std::vector<Entry> list = {{'a', 1}, {'b', 0}, {'c', 3}, {'n', std::nanf("")}};
    auto name = [](const Entry* entry) { return entry ? entry->name : '-'; };
    EXPECT_EQ(name(RandomUtils::RandomItem(list, 0, &Entry::weight)), 'c');
    EXPECT_EQ(name(RandomUtils::PickRandomItemByWeight(list, &Entry::weight, 1)), 'a');
    EXPECT_EQ(name(RandomUtils::PickRandomItemByWeight(list, &Entry::weight, 4.5f)), '-');
    std::string picked;
    for (int32_t seed = -50; seed < 50; ++seed) {
        picked += name(RandomUtils::RandomItem(list, seed * 99991, &Entry::weight));
        picked += name(RandomUtils::RandomItem(list, &Entry::weight));
    }
    EXPECT_NE(picked.find('a'), std::string::npos);
    EXPECT_EQ(picked.find_first_not_of("ac"), std::string::npos);
    list.resize(2);
    list[0].weight = -1;
    EXPECT_EQ(name(RandomUtils::RandomItem(list, 5, &Entry::weight)), '-');

    EXPECT_EQ(RandomUtils::RandomItem(list, -3).name, 'b');
    EXPECT_NO_THROW(RandomUtils::RandomItem(list, INT32_MIN));
    std::vector<int> empty;
    EXPECT_THROW(RandomUtils::RandomItem(empty, 1), std::out_of_range);
}

} // namespace Korvastel::Utils
