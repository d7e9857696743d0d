#include "engine/text/text_generator.h"
#include "tests/support/scene_test.h"

namespace Korvastel::TextTest {

class Text : public testing::Test {
protected:
    Text() { Korvastel::Test::OpenContent(); }
    float Width(std::string_view text) { return TextGenerator::PreferredWidth(text, settings); }
    // The character at which each line starts.
    std::vector<int> LineStarts(std::string_view text) {
        generator.Generate(text, settings);
        std::vector<int> starts;
        for (auto& line : generator.lines()) starts.push_back(line.startCharacter);
        return starts;
    }
    using Corners = std::vector<std::pair<Vector2, Vector2>>; // on the screen, and in the atlas
    Corners Glyphs(std::string_view text) {
        generator.Generate(text, settings);
        Corners corners;
        auto& vertices = generator.vertices();
        for (size_t i = 0; i < vertices.size(); ++i)
            if (vertices[i / 4 * 4].position != vertices[i / 4 * 4 + 2].position) corners.emplace_back(vertices[i].position.xy(), vertices[i].uv);
        return corners;
    }
    // Of a text whose lines are in visual order already.
    Corners GlyphsAsTheyStand(std::string_view text) {
        const std::string leftToRight = "\u202D"; // overrides what the letters say, up to the line's end
        std::string marked = leftToRight;
        for (char c : text) marked += c == '\n' ? c + leftToRight : std::string(1, c);
        return Glyphs(marked);
    }
    Rect Box() { // around the glyphs
        Vector2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
        for (auto& vertex : generator.vertices()) {
            low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
            high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
        }
        return Rect::FromCorners(low, high);
    }
    TextSettings settings;
    TextGenerator generator;
};

TEST_F(Text, BreaksLinesAtWordsAndInsideWordsThatAreTooLong) {
    settings.extents = {Width("one two"), 200};
    EXPECT_EQ(LineStarts("one two"), std::vector({0}));
    EXPECT_EQ(LineStarts("one two three"), std::vector({0, 8}));
    EXPECT_EQ(LineStarts("one two   three"), std::vector({0, 10})); // white space hangs over the edge
    EXPECT_EQ(LineStarts("one\n\ntwo\n"), std::vector({0, 4, 5, 9}));
    EXPECT_EQ(LineStarts("one\u00A0two\u00A0six"), std::vector({0, 8})); // such a space is no break, so the line is full first
    EXPECT_EQ(LineStarts("a incomprehensibilities").size(), 4u);
    EXPECT_EQ(generator.vertices().size(), 4u * 22);
    EXPECT_EQ(generator.characterCount(), 24);
    settings.wraps = false;
    EXPECT_EQ(LineStarts("one two three"), std::vector({0}));
}

TEST_F(Text, StandsWhereItsAnchorSays) {
    settings.extents = {300, 200};
    settings.pivot = {0.5f, 0.5f};
    for (int i = 0; i < 9; ++i) {
        settings.anchor = static_cast<TextAnchor>(i);
        generator.Generate("Wolf\nHound", settings);
        Vector2 center = Box().center(), expected{-150.0f + 150 * (i % 3), 100.0f - 100 * (i / 3)}, half = generator.size() / 2;
        expected += {half.x * (1 - i % 3), -half.y * (1 - i / 3)};
        EXPECT_LT((center - expected).magnitude(), 4) << i;
        EXPECT_GT(generator.lines()[0].top, generator.lines()[1].top);
    }
    settings.cutsHeight = true;
    settings.extents.y = 40; // room for one
    EXPECT_EQ(LineStarts("Wolf\nHound"), std::vector({0}));
}

TEST_F(Text, ReadsTagsInAnyLetterCase) {
    settings.wraps = false;
    settings.color = {1, 1, 1, 0.5f};
    auto glyphs = [this](std::string_view text) {
        generator.Generate(text, settings);
        return generator.vertices().size() / 4;
    };
    EXPECT_EQ(glyphs("<b>a<I>b</i></B><COLOR=#FF0000>c</COLOR><color=#00ff0080>d"), 4u);
    EXPECT_EQ(generator.vertices()[0].color, Color32(255, 255, 255, 128));
    EXPECT_EQ(generator.vertices()[8].color, Color32(255, 0, 0, 128));
    EXPECT_EQ(generator.vertices()[12].color, Color32(0, 255, 0, 64));
    EXPECT_GT(Width("<b>wide</b>"), Width("wide"));
    settings.tagScale = 2;
    EXPECT_FLOAT_EQ(Width("<size=24>wide</size>"), 2 * Width("wide"));
    // What is no tag is shown.
    for (const char* text : {"a<3", "</b>", "<bold>", "<color=red>", "<size=x>", "<", "<>"})
        EXPECT_EQ(glyphs(text), std::string_view(text).size()) << text;
    settings.richText = false;
    EXPECT_EQ(glyphs("<b>a</b>"), 8u);
}

TEST_F(Text, ShrinksUntilItFitsWithoutCutWords) {
    settings.size = 80;
    settings.fitsSize = true;
    settings.extents = {200, 100};
    generator.Generate("Seven wolves", settings);
    float height = generator.size().y;
    EXPECT_LE(generator.size().x, 200.5f);
    EXPECT_LE(height, 100.5f);
    EXPECT_GT(height, 85); // two lines
    settings.extents = {30, 30};
    generator.Generate("Incomprehensibilities", settings);
    EXPECT_EQ(generator.lines()[0].height, 14); // of the smallest size
}

TEST_F(Text, FillsLinesFromTheEndForTextFromRightToLeft) {
    settings.extents = {Width("one two"), 200};
    settings.rightToLeft = true;
    EXPECT_EQ(LineStarts("one two three four five six"), std::vector({19, 13, 8, 0}));
    EXPECT_EQ(LineStarts("one two three"), std::vector({5, 0}));
    EXPECT_NEAR(generator.characters()[5].x + generator.characters()[5].width, 0, 1); // the broken space hangs over the left edge
}

TEST_F(Text, OrdersWhatComesAsItIsStored) {
    std::string stored = "سلام (12) أحمد";
    auto drawn = GlyphsAsTheyStand("ﺪﻤﺣﺃ (12) ﻡﻼﺳ");
    EXPECT_EQ(Glyphs(stored), drawn);
    EXPECT_TRUE(generator.rightToLeft());
    EXPECT_EQ(Glyphs("<b>سلام</b> (12) أحمد"), drawn); // tags would not survive the new order
    Glyphs("<b>Wolf</b>");
    EXPECT_FALSE(generator.rightToLeft());
    EXPECT_EQ(generator.characterCount(), 5);
}

TEST_F(Text, OrdersEachLineByItself) {
    struct {
        const char *stored, *widest, *drawn;
    } cases[] = {
        {"قال Seven Red Wolves (نعم)", "Seven Red ﻝﺎﻗ", "Seven Red ﻝﺎﻗ\n(ﻢﻌﻧ) Wolves"},
        {"They say نعم قال twice", "They say ﻢﻌﻧ", "They say ﻢﻌﻧ\nﻝﺎﻗ twice"},
        {"They say نعم قال twice", "They say ﻝﺎﻗ ﻢﻌﻧ twice", "They say ﻝﺎﻗ ﻢﻌﻧ twice"},
    };
    settings.anchor = TextAnchor::UpperRight; // the same side, whichever way a text runs
    for (auto& [stored, widest, drawn] : cases) {
        settings.extents = {std::ceil(Width(widest)) + 2, 200};
        auto expected = GlyphsAsTheyStand(drawn);
        EXPECT_EQ(Glyphs(stored), expected) << stored;
    }
}

TEST_F(Text, FindsStylesAndMissingCharactersInTheOtherFonts) {
    Font& font = Font::Default();
    auto owner = [&](char32_t c, FontStyle style) {
        auto& letter = font.Find(c, style);
        return letter.font ? letter.font->name() + (letter.made == FontStyle::Normal ? "" : "*") : "box";
    };
    EXPECT_EQ(owner(U'Я', FontStyle::Normal), "NotoSans-Regular");
    EXPECT_EQ(owner(U'a', FontStyle::BoldItalic), "NotoSans-Bold*");
    EXPECT_EQ(owner(U'ﭘ', FontStyle::Bold), "NotoSansArabic-Bold");
    EXPECT_EQ(owner(U'ﭘ', FontStyle::Italic), "NotoSansArabic-Regular*");
    EXPECT_EQ(owner(U'★', FontStyle::Bold), "Symbols*");
    EXPECT_EQ(owner(U'中', FontStyle::Normal), "box");
}

TEST_F(Text, SurvivesWhatIsNoText) {
    constexpr float nan = std::numeric_limits<float>::quiet_NaN();
    struct Case {
        std::string_view text;
        float size;
        Vector2 extents;
        size_t glyphs;
    } cases[] = {
        {"", 24, {100, 100}, 0},
        {"   \n\t ", 24, {100, 100}, 0},
        {"ab", nan, {100, 100}, 0},
        {"ab", 0, {100, 100}, 0},
        {"ab", -5, {100, 100}, 0},
        {"ab", 24, {}, 2},
        {"ab", 24, {nan, nan}, 2},
        {"a", 1e9f, {10, -10}, 1},
        {"\xFF\xC3", 24, {100, 100}, 2},
        {{"a\0\x1F\u200Fb", 7}, 24, {100, 100}, 5},
        {"\u0301\u0301", 24, {100, 100}, 2},
    };
    for (bool fits : {false, true})
        for (auto& c : cases) {
            settings.size = c.size;
            settings.extents = c.extents;
            settings.fitsSize = settings.cutsHeight = fits;
            generator.Generate(c.text, settings);
            EXPECT_EQ(generator.vertices().size(), 4 * c.glyphs) << c.text;
            EXPECT_GE(generator.lines().size(), 1u);
            for (auto& vertex : generator.vertices()) EXPECT_TRUE(std::isfinite(vertex.position.x + vertex.position.y));
            EXPECT_GE(TextGenerator::PreferredWidth(c.text, settings) + TextGenerator::PreferredHeight(c.text, settings), 0);
        }
}

TEST_F(Text, StaysReadableWhenTheAtlasGrowsAndStartsAnew) {
    auto ink = [this] { // what the atlas has in the place of the first glyph
        auto& corner = generator.vertices();
        Texture& atlas = Font::atlas();
        Vector2 low = corner[3].uv * atlas.size().x, high = corner[1].uv * atlas.size().x;
        std::string rows;
        for (int y = RoundToInt(low.y); y < RoundToInt(high.y); ++y)
            for (int x = RoundToInt(low.x); x < RoundToInt(high.x); ++x)
                rows += static_cast<char>(atlas.pixels()[static_cast<size_t>(y * atlas.width() + x)].a);
        return rows;
    };
    uint32_t first = Font::atlasVersion();
    generator.Generate("R", settings);
    std::string before = ink();
    ASSERT_GT(before.size(), 100u);
    TextGenerator other;
    for (int size = 100; size < 250; ++size) {
        TextSettings large;
        large.size = static_cast<float>(size);
        other.Generate("ABCDEFGHIJKLM", large);
    }
    EXPECT_GT(Font::atlasVersion(), first + 3); // it grew twice, then was full
    EXPECT_EQ(Font::atlas().width(), 2048);
    generator.Generate("R", settings);
    EXPECT_EQ(ink(), before);
}

TEST(TextWithoutFonts, ShowsBoxes) {
    Log::Capture log;
    TextGenerator generator;
    generator.Generate("ab", {});
    generator.Generate("abc", {});
    EXPECT_EQ(generator.vertices().size(), 12u);
    EXPECT_GT(generator.vertices()[2].position.x - generator.vertices()[3].position.x, 10);
    EXPECT_EQ(log.text(), "The package has no fonts in \"Fonts\"; texts show boxes.\n");
}

} // namespace Korvastel::TextTest
