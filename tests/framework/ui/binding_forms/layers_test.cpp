#include "engine/device/input.h"
#include "framework/ui/binding_forms/forms/gui_form_switcher.h"
#include "framework/ui/binding_forms/layers/back_key.h"
#include "framework/ui/binding_forms/layers/canvas_visibility.h"
#include "framework/ui/binding_forms/layers/layer_elements.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Extended::LayerTests {

using namespace Forms;
using CanvasUI::CanvasVisibility;
using Test::AddForm;
using Test::AddItem;
using Test::Frames;
using Test::PressKey;

namespace {

// Two layers, the second above the first, each with depths of its own.
class LayersTest : public testing::Test {
protected:
    LayersTest() {
        AddItem("Layer", R"({"class":"GUILayerInfo"})");
        AddItem("Popups", R"({"class":"GUILayerInfo"})");
        const char* button = R"("children":[{"name":"close","components":[{"class":"GUICloseRootFormButton"}]}])";
        AddForm("Menu", "", button);
        AddForm("Shop", "", button);
        AddForm("Deaf", "");
        AddForm("Popup", R"({"class":"GUIFormOverlayComponent"})", button, "Popups");
        MakeObject(R"({"name":"ui","components":[{"class":"GUIFormManager"},{"class":"GUIBackComponent"}],"children":[
            {"name":"layer","components":[{"class":"GUIDefaultLayer","layerReference":"Layer","loadTemplateImmediate":true},{"class":"GUIFormLayerElementController"}]},
            {"name":"popups","components":[{"class":"GUIDefaultLayer","layerReference":"Popups","loadTemplateImmediate":true},
                                           {"class":"GUIFormLayerElementController","baseDepth":100}]}]})");
    }
    IGUIFormInfo& Form(const char* name) { return *DB::DBList::GetItem<IGUIFormInfo>(name, true); }
    GUIForm& Open(const char* name) {
        GUIFormManagerUtils::SimpleOpen(Form(name));
        return *GUIFormManagerUtils::FindFormInstance(Form(name));
    }
    bool IsOpen(const char* name) { return GUIFormManagerUtils::IsActiveForm(Form(name)); }
    static bool IsVisible(const GUIForm& form) { return form.sceneObject().Get<CanvasVisibility>()->isVisible(); }
};

} // namespace

TEST_F(LayersTest, TheBackKeyClosesTheTopFormOfTheTopLayerThatShowsOne) {
    Open("Menu");
    Open("Shop");
    Open("Popup");
    PressKey(Key::Back);
    EXPECT_FALSE(IsOpen("Popup"));
    EXPECT_TRUE(IsOpen("Shop"));
    PressKey(Key::Back);
    EXPECT_FALSE(IsOpen("Shop"));
    Open("Deaf"); // keeps the key from the form below
    PressKey(Key::Back);
    EXPECT_TRUE(IsOpen("Menu"));
}

TEST_F(LayersTest, CloseButtonsPassOverFormsThatNothingCanClose) {
    auto& menu = Open("Menu");
    auto& inner = MakeObject(R"({"name":"inner","components":[{"class":"GUIForm"}],"children":[{"name":"x","components":[{"class":"GUICloseRootFormButton"}]}]})");
    auto& button = *inner.GetBelow<GUICloseRootFormButton>();
    {
        Log::Capture log;
        button.Close();
        EXPECT_EQ(log.text(), "No root form that can be closed\n");
    }
    inner.SetParent(&menu.sceneObject());
    button.Close();
    EXPECT_FALSE(IsOpen("Menu"));
}

TEST_F(LayersTest, AnOverlayHidesWhatLiesBelowIt) {
    auto& bar = *MakeObject(R"({"name":"bar","components":[{"class":"GUIStaticLayerElement","depth":50}]})").Get<GUIStaticLayerElement>();
    auto& menu = Open("Menu");
    EXPECT_TRUE(bar.isActiveLayer());
    auto& popup = Open("Popup");
    EXPECT_FALSE(IsVisible(menu));
    EXPECT_FALSE(bar.isActiveLayer());
    EXPECT_TRUE(IsVisible(popup));
    EXPECT_FALSE(menu.sceneObject().Get<CanvasGroup>()->interactable());

    menu.Close(); // while it is covered
    popup.Close();
    EXPECT_TRUE(bar.isActiveLayer());
    bool isVisible = false;
    Scenes::Find<GUIDefaultLayer>()->formCreated.Add([&](SceneObject& form) { isVisible = form.Get<CanvasVisibility>()->isVisible(); });
    EXPECT_EQ(&Open("Menu"), &menu);
    EXPECT_TRUE(isVisible); // before its animation

    Open("Popup");
    auto& popups = *Scenes::FindObject("popups");
    popups.SetActive(false);
    EXPECT_TRUE(IsVisible(menu));
    popups.SetActive(true);
    EXPECT_FALSE(IsVisible(menu));
}

TEST_F(LayersTest, AFormFadesUndisturbedWhileOthersComeAndGo) {
    auto& group = Open("Menu").sceneObject().GetOrAdd<CanvasGroup>();
    group.setAlpha(0.5f);
    Open("Shop").Close();
    EXPECT_EQ(group.alpha(), 0.5f);
}

TEST_F(LayersTest, ASwitcherKeepsItsFormOpenWhileAnybodyNeedsIt) {
    UI::GUIFormSwitcher switcher(&Form("Popup"));
    auto check = [&](const char* steps, bool open) {
        for (const char* step = steps; *step; ++step) *step == '+' ? switcher.Show() : switcher.Hide();
        EXPECT_EQ(IsOpen("Popup"), open) << steps;
    };
    check("++-", true);
    check("-", false);
    check("--+", true);
}

} // namespace Korvastel::Extended::LayerTests
