#include "framework/core/text/string_utils.h"
#include <gtest/gtest.h>

namespace Korvastel::Utils {

TEST(StringUtils, ComparesTheSameInEveryLanguage) {
    EXPECT_TRUE(StringUtils::Equal("Übung ПРИВЕТ i", "übung привет I", true));
    EXPECT_FALSE(StringUtils::Equal("Sword", "sword", false));
    EXPECT_FALSE(StringUtils::Equal("Sword", "Swords", true));
    std::vector<std::string> texts{"b", "B2", "a", "B", "", "A", "b1", "ab"};
    std::sort(texts.begin(), texts.end(), [](auto& a, auto& b) { return StringUtils::Compare(a, b) < 0; });
    EXPECT_EQ(texts, (std::vector<std::string>{"", "a", "A", "ab", "b", "B", "b1", "B2"}));
    EXPECT_TRUE(StringUtils::ContainsMask("Forest arena", "AREN"));
    EXPECT_TRUE(StringUtils::ContainsMask("x", ""));
    EXPECT_FALSE(StringUtils::ContainsMask("", ""));
}

TEST(StringUtils, KnowsWhiteSpace) {
    int count = 0;
    for (char32_t c = 0; c < 0x11000; ++c) count += StringUtils::IsWhitespace(c);
    EXPECT_EQ(count, 28);
    EXPECT_TRUE(StringUtils::IsWhitespace(0x3000));
    EXPECT_FALSE(StringUtils::IsWhitespace(0x200C));
}

TEST(StringUtils, TurnsIdentifiersIntoTitles) {
    for (auto [name, title] : {std::pair{"myTitleText", "My Title Text"}, {"HTMLFile", "HTML File"}, {"Level10Boss", "Level 10 Boss"},
                               {"some_value2", "Somevalue 2"}, {"damage2x", "Damage 2x"}, {"maxHP", "Max HP"}, {"2ndWave", "2 Nd Wave"}, {"école", "École"}, {"", ""}})
        EXPECT_EQ(StringUtils::HumanizeTitle(name), title);
}

TEST(StringUtils, WritesRomanNumbers) {
    for (auto [number, text] : {std::pair{1994, "MCMXCIV"}, {4, "IV"}, {4000, "MMMM"}, {0, ""}, {-3, ""}}) EXPECT_EQ(StringUtils::Roman::To(number), text);
}

} // namespace Korvastel::Utils
