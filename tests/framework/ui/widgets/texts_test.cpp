#include "engine/app/data_folder.h"
#include "engine/app/preferences.h"
#include "engine/device/device.h"
#include "engine/text/shaping.h"
#include "framework/content/database/db_list.h"
#include "framework/ui/widgets/texts/advanced_text.h"
#include "framework/ui/widgets/texts/localization_settings.h"
#include "framework/ui/widgets/texts/right_to_left.h"
#include "framework/ui/widgets/texts/text_formats.h"
#include "tests/framework/ui/binding_forms/inputs.h"
#include "tests/support/content.h"
#include "tests/support/test_folder.h"

namespace Korvastel::Extended {

using DB::DBText;
using DB::LanguageInfo;
using Text::LocalizationSettings;
using Test::Frames;

class Languages : public Korvastel::Binding::BoundToInputs {
protected:
    Languages() {
        DataFolder::Open(_folder.path);
        Korvastel::Test::AddItem("English", R"({"class":"LanguageInfo"})");
        Korvastel::Test::AddItem("Arabic", R"({"class":"LanguageInfo","isRtl":true})");
        Korvastel::Test::AddItem("Elvish", R"({"class":"LanguageInfo","enabled":false})");
        Device::SetLanguage("Elvish");
    }
    static LanguageInfo* Named(const char* name) { return DB::DBList::GetItem<LanguageInfo>(name); }
private:
    Korvastel::Test::TestFolder _folder;
};

TEST_F(Languages, TheChosenOneIsRemembered) {
    Place(R"({"class":"DataReceiverLinkBool","sourceProperty":".:DataSourceLocalizationSettings.hasLanguageToChoose","targetProperty":".:Inputs.a"},
        {"class":"DataSourceLocalizationSettings"})");
    EXPECT_EQ(ToText(inputs->a), "True"); // although it was bound before the languages were known
    LocalizationSettings::LoadSettings();
    EXPECT_EQ(DBText::currentLanguage(), Named("English")); // the device's own is disabled
    Changes();
    Set("currentLanguage", ToValue(Named("Arabic")));
    EXPECT_EQ(DBText::currentLanguage(), Named("Arabic"));
    EXPECT_EQ(Changes(), 1);
    EXPECT_EQ(Preferences::GetText("LocalizationUtils.CurrentLanguage"), "Arabic");
    LocalizationSettings::SetSavedLanguageName(Named("Elvish"));
    EXPECT_EQ(LocalizationSettings::currentLanguageInfo(), Named("English"));
}

TEST_F(Languages, TextsAreForcedToTheRightWhileTheLanguageIs) {
    auto& label = MakeObject(R"({"name":"label","rect":{},"components":[{"class":"AdvancedText","text":"Room 5!"},{"class":"RtlTextFilter","force":true}]})");
    auto& text = *label.Get<Korvastel::UI::AdvancedText>();
    EXPECT_FALSE(text.GenerationSettings({}).rightToLeft);
    DBText::SetCurrentLanguage(Named("Arabic"));
    EXPECT_TRUE(text.GenerationSettings({}).rightToLeft);
    EXPECT_EQ(text.text(), "Room 5!");
    DBText::SetCurrentLanguage(Named("English"));
    EXPECT_FALSE(text.GenerationSettings({}).rightToLeft);
}

// Both roads to the screen end at the same letters.
TEST_F(Languages, FiltersShapeTextsAsTheEngineDoes) {
    Korvastel::Test::OpenContent();
    const char* const texts[] = {"\u0645\u0631\u062D\u0628\u0627 Kori 12", "<b>\u0633\u0644\u0627\u0645</b> 3/5", "\u0645\u064E\u0631\u062D\u0628\u0627\n\u0633\u0644\u0627\u0645 \u0633\u0644\u0627\u0645", "plain <b>text</b>"};
    for (auto* written : texts) {
        auto& label = MakeObject(R"({"name":"label","rect":{"sizeDelta":[300,100]},"components":[{"class":"AdvancedText"},{"class":"RtlTextFilter"}]})");
        auto& plain = MakeObject(R"({"name":"plain","rect":{"sizeDelta":[300,100]},"components":[{"class":"Text"}]})");
        label.Get<Korvastel::Text>()->setText(written);
        plain.Get<Korvastel::Text>()->setText(written);
        Frames();
        auto &ours = label.Get<Graphic>()->mesh().vertices(), &engines = plain.Get<Graphic>()->mesh().vertices();
        ASSERT_EQ(ours.size(), engines.size()) << written;
        ASSERT_FALSE(ours.empty());
        for (size_t i = 0; i < ours.size(); ++i) ASSERT_TRUE(ours[i].position == engines[i].position && ours[i].uv == engines[i].uv) << written << i;
        label.Get<Korvastel::Text>()->setText("");
        Frames();
        EXPECT_TRUE(label.Get<Graphic>()->mesh().vertices().empty());
    }
}

TEST_F(Languages, PricesLoseTheirDirectionMarks) {
    auto& label = MakeObject(R"({"name":"label","rect":{},"components":[{"class":"AdvancedText","text":"\u200F$ 1\u200E.99"},{"class":"StoreProductPriceTextFilter"}]})");
    auto& text = *label.Get<Korvastel::UI::AdvancedText>();
    EXPECT_EQ(text.Generate().characterCount(), 7); // with the place behind the last
    bool isRtl = false;
    EXPECT_EQ(text.FilterText(text.text(), isRtl), "$ 1.99");
    EXPECT_FALSE(isRtl);
}

TEST(RichTextTags, GoAndComeBack) {
    std::u32string text = U"a<b>c</b>d<e";
    RTL::RichTextFixer::RemoveTags(text);
    EXPECT_TRUE(text == U"acd");
    RTL::RichTextFixer::RestoreTags(text);
    EXPECT_TRUE(text == U"a<b>c</b>d<e");
}

TEST_F(Languages, FormatsWriteNumbers) {
    struct { const char* format; Value value; const char* text; } cases[] = {
        {R"("class":"TextFormatInfo","format":"+{0}")", 7, "+7"},
        {R"("class":"TextFormatInfo","format":"+{0}")", {}, ""},
        {R"("class":"PercentFormatInfo","format":"{0}%")", 0.375f, "37%"},
        {R"("class":"PercentFormatInfo","format":"{0}%","round":1000)", 0.375f, "37.5%"},
        {R"("class":"PercentFormatInfo","format":"{0}%","round":0)", {}, "0%"},
        {R"("class":"RomanTextFormatInfo","format":"Act {0}")", 14, "Act XIV"},
        {R"("class":"RomanTextFormatInfo","format":"Act {0}")", -3, "Act "},
        {R"("class":"HmsTimeFormatInfo")", 172799, "47:59:59"},
        {R"("class":"HmsTimeFormatInfo")", 59.9996f, "00:01:00"},
        {R"("class":"HmsTimeFormatInfo")", 172800, "Format@Days"}, // the key, since there is no text for it
    };
    int number = 0;
    for (auto& [format, value, text] : cases) {
        std::string path = Format("{0}/Format", number++);
        Resources::AddFile(path + ".asset.json", Format("{{{0}}}", format));
        EXPECT_EQ(Resources::Load<TextFormat::TextFormatInfo>(path)->ToString(value), text) << format;
    }
}

TEST(TextFormats, PercentagesAreNeverRoundedUp) {
    EXPECT_EQ(TextFormat::GameTextFormatUtils::FormatPercent(0.125f, 10), "12.5%");
    EXPECT_EQ(TextFormat::GameTextFormatUtils::FormatPercent(0.25f, 100), "25%");
    EXPECT_EQ(TextFormat::GameTextFormatUtils::FormatPercent(0.3333f, 100), "33.32%"); // single precision
    EXPECT_EQ(TextFormat::GameTextFormatUtils::FormatPercent(0.999f, 1), "99%");
}

} // namespace Korvastel::Extended
