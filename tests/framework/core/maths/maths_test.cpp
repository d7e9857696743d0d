#include "engine/app/log.h"
#include "framework/core/maths/color_utils.h"
#include "framework/core/maths/math_utils.h"
#include "framework/core/maths/rect_utils.h"
#include <gtest/gtest.h>

namespace Korvastel::Utils {

TEST(MathUtils, TellsFlagsApartAtTheSignBit) {
    int32_t sign = std::numeric_limits<int32_t>::min();
    EXPECT_TRUE(MathUtils::IsFlag(sign | 4, sign));
    EXPECT_FALSE(MathUtils::HasFlag(sign | 4, sign));
    EXPECT_TRUE(MathUtils::HasFlag(sign | 4, 4));
}

TEST(MathUtils, WrapsNumbersAndAngles) {
    int32_t least = std::numeric_limits<int32_t>::min();
    for (auto [value, length, wrapped] : {std::array{-1, 5, 4}, {5, 5, 0}, {-10, 5, 0}, {7, 3, 1}, {least, 7, 5}, {3, 0, 0}})
        EXPECT_EQ(MathUtils::Repeat(value, length), wrapped) << value << " in " << length;
    for (auto [angle, normal] : {std::pair{180.0f, 180.0f}, {190, -170}, {-190, 170}, {-180, 180}, {360, 0}, {-360, 0}, {725, 5}})
        EXPECT_EQ(MathUtils::NormalizeAngle(angle), normal) << angle;
    EXPECT_EQ(MathUtils::GetCol(-1, 3), -1);
    EXPECT_EQ(MathUtils::GetRow(-1, 3), 0);
    EXPECT_EQ(MathUtils::CalculateAngleInLoop(1, 4), 90);
    EXPECT_EQ(MathUtils::CalculateAngleInLoop(5, 4), 360);
    EXPECT_EQ(MathUtils::CalculateAngleInLoop(0, 0), 0);
}

TEST(VectorUtils, ComparesWithinATolerance) {
    EXPECT_TRUE(Vector3Utils::Near({}, {0.001f, 0, 0}));
    EXPECT_FALSE(Vector3Utils::Near({}, {0.001f, 0.001f, 0}));
    EXPECT_TRUE(Vector2Utils::Approximately({1000, 0}, {1000.0005f, 0}));
    EXPECT_FALSE(Vector2Utils::Approximately({1000, 0}, {1000.01f, 0}));
    EXPECT_FALSE(Vector2Utils::Approximately({0, 1e-30f}, {}));
    EXPECT_EQ(Vector2Utils::InverseValues({0, 2}), Vector2(0, 0.5f));
}

TEST(RectUtils, GrowsRectangles) {
    EXPECT_EQ(RectUtils::AddXSpace({1, 2, 10, 20}, 3), Rect(-2, 2, 16, 20));
    EXPECT_EQ(RectUtils::AddYSpace({1, 2, 10, 20}, -3), Rect(1, 5, 10, 14));
    EXPECT_EQ(RectUtils::Encapsulate({0, 0, 2, 2}, {-1, 1, 2, 3}), Rect(-1, 0, 3, 4));
}

TEST(ColorUtils, ReadsAndWritesHexadecimalTexts) {
    Color color;
    EXPECT_TRUE(ColorUtils::TryParse("Ff000080", color));
    EXPECT_EQ(color, Color(1, 0, 0, 128 / 255.0f));
    for (const char* wrong : {"", "#FF0000", "GG0000", "FF00", " FF00 "}) {
        EXPECT_FALSE(ColorUtils::TryParse(wrong, color)) << wrong;
        EXPECT_EQ(color, Color::White());
    }
    EXPECT_EQ(ColorUtils::ColorToString({1, 0.5f, 0, 1}), "FF7F00");
    EXPECT_EQ(ColorUtils::ColorToString({1.2f, 0.5f, 0, 1}, true), "327F00FF");
    EXPECT_EQ(ColorUtils::StringToColor("0g00000"), Color(15 / 255.0f, 0, 0));
    Log::Capture log;
    EXPECT_EQ(ColorUtils::StringToColor("FF00F"), Color(1, 0, 1));
    EXPECT_EQ(log.text(), "\"FF00F\" is too short for a colour; the missing channels are 1.\n");
}

} // namespace Korvastel::Utils
