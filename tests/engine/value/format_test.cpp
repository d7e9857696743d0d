#include "engine/value/decimal.h"
#include "engine/value/format.h"
#include <gtest/gtest.h>

namespace Korvastel {

TEST(Format, FollowsTheFormatsOfAuthoredTexts) {
    struct Case {
        const char* format;
        Value value;
        const char* text;
    };
    const Case cases[] = {
        {"{0}", 1.5f, "1.5"}, {"[{0,5}]", 42, "[   42]"}, {"[{0,-5}]", "é", "[é    ]"}, {"{0:00}", 7, "07"}, {"{0:D3}", -7, "-007"},
        {"{0:0.00}", 2.675, "2.68"}, {"{0:0.00}", 0.125f, "0.13"}, {"{0:0.00}", -0.001, "0.00"}, {"{0:0.##}", 3.10, "3.1"}, {"{0:0.##}", 3.0f, "3"},
        {"{0:0.0}", 9.96, "10.0"}, {"{0:#.##}", 0.5, ".5"}, {"{0:X8}", 255, "000000FF"}, {"{0:X8}", -1, "FFFFFFFF"}, {"{0:x}", 255, "ff"},
        {"{0:F1}", 1234.56, "1234.6"}, {"{0:N0}", 1234567, "1,234,567"}, {"{0:#,0}", 1234567, "1,234,567"}, {"{0:P0}", 0.25f, "25 %"},
        {"{0:0%}", 0.5, "50%"}, {"{0:+0;-0}", 5, "+5"}, {"{0:+0;-0}", -5, "-5"}, {"{{{0}}}", 1, "{1}"},
        {"{0:hh\\:mm\\:ss}", TimeSpan::FromSeconds(3661), "01:01:01"}, {"{0:yyyy-MM-dd}", DateTime::FromDate(2024, 3, 5), "2024-03-05"},
        {"{0:0}", "text", "text"}, {"{0}", true, "True"},
        // Broken ones are shown as they stand.
        {"{1}", 1, "{1}"}, {"{0", 1, "{0"}, {"{x}", 1, "{x}"}, {"50}", 1, "50}"}, {"<b>{0}</b>", 1, "<b>1</b>"},
        {"{0,-2147483648}", 1, "{0,-2147483648}"},
    };
    for (auto& [format, value, text] : cases) EXPECT_EQ(Format(format, value), text) << format;
}

TEST(Decimal, IsExact) {
    const std::pair<Decimal, const char*> cases[] = {{{4'990'000}, "4.99"}, {Decimal::FromCents(500), "5.00"}, {{125'000}, "0.125"}, {{1}, "0.000001"},
                                                     {{-70'000}, "-0.07"}, {{1'000'000'000'000}, "1000000.00"}, {{}, "0.00"}};
    for (auto& [price, text] : cases) EXPECT_EQ(price.ToString(), text);
    EXPECT_EQ(Decimal::FromCents(7) * 3, Decimal::FromCents(21));
    EXPECT_EQ(static_cast<float>(Decimal::FromCents(74) / Decimal::FromCents(100)), 0.74f);
}

TEST(DateTime, KeepsItsRoundTripForm) {
    auto date = DateTime::FromDate(2024, 3, 5, 6, 7, 8) + TimeSpan(5'000'000);
    EXPECT_EQ(ToRoundTripText(date), "2024-03-05T06:07:08.5000000Z");
    for (const char* text : {"2024-03-05T06:07:08.5000000Z", "2024-03-05T08:07:08.5+02:00", "2024-03-05 06:07:08.5Z"}) {
        DateTime read;
        ASSERT_TRUE(ParseDateTime(text, read)) << text;
        EXPECT_EQ(read.kind, DateTime::Kind::Utc);
        EXPECT_EQ(read, date) << text;
    }
    DateTime read;
    EXPECT_TRUE(ParseDateTime("2024-02-29", read));
    EXPECT_EQ(read.kind, DateTime::Kind::Unspecified);
    for (const char* text : {"", "2023-02-29", "2024-13-01", "2024-03-05T25:00", "2024-03-05x", "now"}) EXPECT_FALSE(ParseDateTime(text, read)) << text;
    EXPECT_EQ(ToRoundTripText(DateTime()), "0001-01-01T00:00:00.0000000");
    EXPECT_EQ(ToRoundTripText(DateTime(DateTime::MaxTicks, DateTime::Kind::Utc) + TimeSpan(1)), "9999-12-31T23:59:59.9999999Z");
    auto parts = DateTime::FromDate(2024, 12, 31).parts();
    EXPECT_EQ(parts.dayOfWeek, 2);
    EXPECT_EQ(parts.dayOfYear, 366);
}

} // namespace Korvastel
