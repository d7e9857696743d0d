#include "engine/text/shaping.h"
#include "engine/value/utf8.h"
#include <gtest/gtest.h>

namespace Korvastel::Shaping {

static std::string Drawn(std::string_view stored, Digits digits = Digits::Kept) {
    std::u32string letters = Utf8::Decode(stored), line;
    Join(letters, digits);
    Directions directions;
    directions.Find(letters, true);
    for (int i : directions.OrderLine(0, letters.size())) line += letters[static_cast<size_t>(i)];
    return Utf8::Encode(line);
}

TEST(Shaping, PutsTextFromRightToLeftIntoVisualOrder) {
    struct Case {
        const char *stored, *drawn;
    } cases[] = {
        {"سلام", "ﻡﻼﺳ"}, // joined, with the ligature of lam and alef
        {"پنج گز", "ﺰﮔ ﺞﻨﭘ"}, // Persian letters
        {"لَا", "ﻻَ"}, // a mark doesn't keep lam and alef apart, and follows its letter
        {"ر\u064E\u0651", "\uFEAD\u0651\u064E"}, // the doubling mark comes first
        {"(12) فاز Ahmed!", "!Ahmed ﺯﺎﻓ (12)"},
        {"ا\nب", "ﺏ\nﺍ"},
        {"12%", "12%"},
        {"سن +5%", "+5% ﻦﺳ"}, // signs stay with their numbers
        {"-12 سن 25%", "25% ﻦﺳ -12"},
        {"سن 5 - 7", "7 - 5 ﻦﺳ"},
        {"", ""},
    };
    for (auto& [stored, drawn] : cases) EXPECT_EQ(Drawn(stored), drawn) << stored;
    EXPECT_EQ(Drawn("سن 12", Digits::Persian), "۱۲ ﻦﺳ");
    EXPECT_EQ(Drawn("سن 12", Digits::Arabic), "١٢ ﻦﺳ");
}

TEST(Shaping, TellsWhetherATextHasLettersFromRightToLeft) {
    for (const char* text : {"Hero أحمد", "שלום", "ﻡ"}) EXPECT_TRUE(HasRightToLeft(text)) << text;
    for (const char* text : {"", "Hero", "Герой 12 ₽", "\u200F$1.99", "\xFF\xD8"}) EXPECT_FALSE(HasRightToLeft(text)) << text;
}

TEST(Shaping, RestoresDiacriticsWhereTheyWere) {
    for (std::u32string text : {U"بِسْمِ", U"ًًاًً", U"ab", U""}) {
        std::u32string changed = text;
        std::vector<Diacritic> removed;
        RemoveDiacritics(changed, removed);
        EXPECT_EQ(changed.size() + removed.size(), text.size());
        RestoreDiacritics(changed, removed);
        EXPECT_EQ(changed, text);
    }
}

} // namespace Korvastel::Shaping
