#include "engine/device/device.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "framework/ui/binding_forms/forms/gui_default_layer.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/app/gui/app_gui_utils.h"
#include "game/app/gui/app_helper.h"
#include "game/app/gui/contact_us_helper.h"
#include "game/app/server/identifier_controller.h"
#include "tests/framework/ui/binding_forms/inputs.h"
#include "tests/support/content.h"

namespace Korvastel::KX::GUI {

using Test::AddItem;
using Test::Frames;
using Test::OpenContent;
using namespace Forms;

// A menu with a tab for its shop, and a layer for popups.
class AppGuiTest : public testing::Test {
protected:
    AppGuiTest() {
        AddItem("Screens", R"({"class":"GUILayerInfo"})");
        AddItem("Popups", R"({"class":"GUILayerInfo"})");
        AddForm("Menu", "Screens", R"(,"components":[{"class":"GUIForm"}],"children":[{"name":"tabs","components":[{"class":"ItemModelTabContainerSelection"}]}])");
        for (auto* popup : {"Shop", "Settings"}) AddForm(popup, "Popups", "");
        AddItem("FightTab", R"({"class":"GUITabInfo"})");
        AddItem("ShopTab", R"({"class":"GUITabInfo"})");
        Resources::AddFile("ShopTab@MenuForm.asset.json", R"({"class":"GUIFormReferenceInfo","formReference":"Shop"})");
        AddItem("Tabs", R"({"class":"GUITabContainerInfo","tabs":["FightTab","ShopTab"]})");
        AddItem("Map", R"({"class":"GUIMap","popupLayerInfo":"Popups","menuFormInfo":"Menu"})");
        MakeObject(R"({"name":"ui","components":[{"class":"GUIFormManager"}],"children":[
            {"name":"screens","components":[{"class":"GUIDefaultLayer","layerReference":"Screens","loadTemplateImmediate":true}]},
            {"name":"popups","components":[{"class":"GUIDefaultLayer","layerReference":"Popups","loadTemplateImmediate":true}]}]})");
    }
    void AddForm(const std::string& name, const std::string& layer, const std::string& more) {
        AddItem(name, R"({"class":"GUIFormInfo","layer":")" + layer + "\"}");
        Resources::AddFile(name + "@Template.template.json", R"({"name":"x")" + more + "}");
    }
    IGUIFormInfo& Form(const char* name) { return *DB::DBList::GetItem<IGUIFormInfo>(name, true); }
};

TEST_F(AppGuiTest, SelectsTheTabOfAForm) {
    EXPECT_FALSE(AppGUIUtils::FocusOnMenuTab(Form("Shop"))); // the menu is closed
    GUIFormManagerUtils::SimpleOpen(Form("Menu"), true);
    auto* tabs = GUIFormManagerUtils::FindFormInstance(Form("Menu"))->sceneObject().GetBelow<Tabs::ItemModelTabContainerSelection>();
    tabs->SetItem(ToValue(DB::DBList::GetItem("Tabs")));
    EXPECT_FALSE(AppGUIUtils::FocusOnMenuTab(Form("Settings")));
    EXPECT_EQ(tabs->selectedMenuTab(), nullptr);
    EXPECT_TRUE(AppGUIUtils::FocusOnMenuTab(Form("Shop")));
    EXPECT_EQ(tabs->selectedMenuTab(), DB::DBList::GetItem<Tabs::GUITabInfo>("ShopTab"));
}

TEST_F(AppGuiTest, ClosesPopupsOnly) {
    for (auto* form : {"Menu", "Shop", "Settings"}) GUIFormManagerUtils::SimpleOpen(Form(form), true);
    AppGUIUtils::ClosePopups();
    EXPECT_TRUE(GUIFormManagerUtils::IsActiveForm(Form("Menu")));
    EXPECT_FALSE(GUIFormManagerUtils::IsActiveForm(Form("Shop")) || GUIFormManagerUtils::IsActiveForm(Form("Settings")));
}

TEST(AppGui, ScrollsToAnElement) {
    auto& root = MakeObject(R"({"name":"list","rect":{"sizeDelta":[100,100]},"components":[{"class":"ScrollView","content":"./content","horizontal":false},
        {"class":"FocusOnElementButton","elementId":"fuse"}],"children":[
        {"name":"content","rect":{"sizeDelta":[100,500]},"children":[{"name":"fuse","rect":{"sizeDelta":[100,100],"position":[0,100]},"components":[{"class":"UIElementId","id":"Fuse"}]}]}]})");
    root.Get<FocusOnElementButton>()->Focus();
    Frames();
    EXPECT_LT(root.Get<ScrollView>()->normalizedPosition().y, 0.75f); // on its way
    Frames(100);
    EXPECT_NEAR(root.Get<ScrollView>()->normalizedPosition().y, 0.75f, 0.03f);
}

TEST(AppGui, AShortMessageGoesByItselfAndTheNextOneTakesItsPlace) {
    OpenContent();
    auto& form = *DB::DBList::GetItem<IGUIFormInfo>("ShortMessage", true);
    auto& root = MakeObject(R"({"name":"ui","active":false,"rect":{},"components":[{"class":"Canvas"},{"class":"GUIFormManager"},{"class":"AppHelper","shortMessageFormReference":"ShortMessage"}],
        "children":[{"name":"layer","rect":{},"components":[{"class":"GUIDefaultLayer","loadTemplateImmediate":true}]}]})");
    root.GetBelow<GUIDefaultLayer>(Search::All)->layerReference = form.layer();
    root.SetActive(true);
    auto shown = [&] {
        auto* text = root.GetBelow<Text>();
        return text ? text->text() : "";
    };
    auto& helper = *root.Get<AppHelper>();
    helper.ShowShortMessage("Saved");
    Frames(100);
    EXPECT_EQ(shown(), "Saved");
    helper.ShowShortMessage("Not saved");
    Frames(100);
    EXPECT_EQ(shown(), "Not saved");
    Frames(100);
    EXPECT_FALSE(GUIFormManagerUtils::IsActiveForm(form));
}

TEST(AppGui, AMailToTheSupportNamesTheInstallationButTheLogDoesNot) {
    auto& app = SceneObject::Create("app");
    auto& identifier = app.Add<Server::IdentifierController>();
    app.Add<ContactUsHelper>().email = "help@korvastel.example";
    Log::Capture log;
    identifier.Load();
    app.Get<ContactUsHelper>()->ContactUs();
    EXPECT_EQ(Device::openedAddress(), "mailto:help@korvastel.example?subject=Question%20from%3A%20" + identifier.id());
    EXPECT_TRUE(log.Contains("mailto:help@korvastel.example?subject=Question from: "));
    EXPECT_FALSE(log.Contains(identifier.id()));
}

class CompareTest : public Korvastel::Binding::BoundToInputs {};

TEST_F(CompareTest, OrdersValuesOfOneKind) {
    Place(R"({"class":"DataTranslatorCompare","firstProperty":".:Inputs.a","secondProperty":".:Inputs.b"})");
    struct Case { Value first, second; const char* order; };
    const int64_t large = int64_t(1) << 60;
    for (auto& [first, second, order] : {Case{1, 2, "isLess"}, {2, 1.5f, "isGreater"}, {large + 1, large, "isGreater"}, {1, 1.0, "isEqual"}, {"b", "A", "isGreater"},
                                         {false, true, "isLess"}, {TimeSpan(5), TimeSpan(5), "isEqual"}, {nullptr, 1, "isLess"}}) {
        inputs->Set(first, second);
        for (auto* property : {"isLess", "isEqual", "isGreater"})
            EXPECT_EQ(Get(property), Value(std::string_view(property) == order)) << ToText(first) << ' ' << property << ' ' << ToText(second);
    }
    Changes();
    inputs->Set(nullptr, 5);
    EXPECT_EQ(Changes(), 0);
}

} // namespace Korvastel::KX::GUI
