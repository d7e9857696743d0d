#include "framework/core/common/common_utils.h"
#include "framework/core/common/enum_utils.h"
#include <gtest/gtest.h>

namespace Korvastel::Utils {

TEST(HashCode, IsTheSameEverywhere) {
    EXPECT_EQ(HashCode("abc"), 1099313834);
    EXPECT_EQ(HashCode(std::string_view("abc\0d", 5)), 1099313834);
    EXPECT_EQ(HashCode(DateTime(0x0123456789ABCDEF)), static_cast<int32_t>(0x01234567u ^ 0x89ABCDEFu));

    EXPECT_EQ(CommonUtils::MergeHashcode(0, 5), 16342);
    EXPECT_EQ(CommonUtils::MergeHashcode(1, true), 16369);
    EXPECT_EQ(CommonUtils::MergeHashcode(7, 0.0f), 16554);
    EXPECT_EQ(CommonUtils::MergeHashcode(7, -0.0f), 16554);
    EXPECT_EQ(CommonUtils::MergeHashcode(7, 1.0f), 217 + 16337 + 0x3F800000);
    EXPECT_EQ(CommonUtils::MergeHashcode(INT32_MAX, 0), static_cast<int32_t>(uint32_t(INT32_MAX) * 31u + 16337u));
}

TEST(HashCode, OfAnObjectIsItsIdentity) {
    struct IPart : virtual Interface {};
    struct Part : Object, virtual IPart {};
    auto part = Make<Part>();
    std::shared_ptr<IPart> seenAsInterface = part;
    EXPECT_EQ(HashCode(part), HashCode(seenAsInterface));
    EXPECT_THROW(CommonUtils::MergeHashcode(0, std::shared_ptr<Part>()), std::invalid_argument);
}

TEST(CheckInitialization, RunsOnce) {
    std::optional<bool> known;
    int calls = 0;
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(CommonUtils::CheckInitialization(known, [&] {
            ++calls;
            return false;
        }));
    }
    EXPECT_EQ(calls, 1);
    bool done = false;
    EXPECT_THROW(CommonUtils::CheckInitialization(done, [] { throw std::runtime_error("not yet"); }), std::runtime_error);
    EXPECT_FALSE(done);
}

enum class Side : int32_t { None = 0, Left = 1, Right = 2, Both = 3, Hidden = INT32_MIN };
KORVASTEL_ENUM(Side, {"Right", Side::Right}, {"None", Side::None}, {"Left", Side::Left}, {"Both", Side::Both});

TEST(EnumUtils, KnowsValuesByName) {
    EXPECT_EQ(EnumUtils::GetValues<Side>(), (std::vector{Side::None, Side::Left, Side::Right, Side::Both}));
    for (auto [name, value] : {std::pair("Left", Side::Left), {" left , RIGHT", Side::Both}, {"2", Side::Right}}) EXPECT_EQ(EnumUtils::EnumFromName<Side>(name, true), value) << name;
    for (const char* wrong : {"", "left", "Left,", "Up"}) EXPECT_THROW(EnumUtils::EnumFromName<Side>(wrong, false), std::invalid_argument) << wrong;
    Side side = Side::Both;
    EXPECT_FALSE(EnumUtils::TryParseEnum("left", false, side));
    EXPECT_EQ(side, Side::None);
    EXPECT_TRUE(EnumUtils::TryParseEnum("left", true, side));
    EXPECT_EQ(side, Side::Left);
    EXPECT_TRUE(EnumUtils::IsFlag(Side::Both, Side::Right));
    EXPECT_TRUE(EnumUtils::IsFlag(Side::Left, Side::None));
    EXPECT_FALSE(EnumUtils::IsFlag(Side::Hidden, Side::Hidden));
}

} // namespace Korvastel::Utils
