#include "engine/app/data_folder.h"
#include "engine/app/preferences.h"
#include "engine/device/device.h"
#include "game/app/localisation/localization_controller.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"
#include "tests/support/test_folder.h"

namespace Korvastel::KX::Localisation {

using Test::AddItem;

class LanguageTest : public testing::Test {
protected:
    LanguageTest() {
        DataFolder::Open(_folder.path);
        for (std::string name : {"English", "Russian", "Arabic"}) {
            AddItem(name, name == "Arabic" ? R"({"class":"LanguageInfo","enabled":false})" : R"({"class":"LanguageInfo"})");
            Resources::AddFile(name + "@Text.json", R"({"name":")" + name + "\"}");
        }
        Device::SetLanguage("Russian");
        Start();
    }
    void Start() {
        if (app) app->DestroyNow();
        app = &MakeObject(R"({"name":"app","components":[{"class":"LocalizationController","languageKey":"language","defaultLanguageInfo":"English"}]})");
        controller = app->Get<LocalizationController>();
    }
    std::string Shown() {
        EXPECT_EQ(controller->currentLanguage(), DB::DBText::currentLanguage());
        return DB::DBTextUtils::Localize("name");
    }
    SceneObject* app = nullptr;
    LocalizationController* controller = nullptr;
private:
    Korvastel::Test::TestFolder _folder;
};

TEST_F(LanguageTest, IsTheDevicesUntilThePlayerChoosesOne) {
    EXPECT_EQ(Shown(), "Russian");
    EXPECT_FALSE(Preferences::Contains("language"));
    int changes = 0;
    controller->changed().Add([&] { ++changes; });
    for (int i = 0; i < 2; ++i) controller->SetLanguage(*DB::DBText::GetLanguage("English"));
    EXPECT_EQ(changes, 1);
    Start();
    EXPECT_EQ(Shown(), "English");
}

TEST_F(LanguageTest, FallsBackWhereALanguageIsMissingOrDisabled) {
    Preferences::SetText("language", "Arabic");
    Start();
    EXPECT_EQ(Shown(), "Russian");
    Device::SetLanguage("Latin");
    Start();
    EXPECT_EQ(Shown(), "English");
}

TEST_F(LanguageTest, AScreenOffersTheEnabledOnesAndSetsThem) {
    auto& model = SceneObject::Create("screen").Add<ItemModelLocalizationController>();
    model.SetItem(ToValue(controller));
    auto* type = Types::Of(model);
    Value languages = type->FindProperty("languages")->Get(&model);
    ASSERT_EQ(languages.list()->size(), 2u);
    type->FindProperty("currentLanguage")->Set(&model, languages.list()->front());
    EXPECT_EQ(Shown(), "English");
}

} // namespace Korvastel::KX::Localisation
