#include "engine/device/input.h"
#include "engine/ui/pointer_dispatcher.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/app/debugging/test_menu_controller.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::KX::Debugging {

using Test::AddItem;
using Test::Frames;
using Test::PressKey;
using namespace Forms;

class DebugMenuTest : public testing::Test {
protected:
    DebugMenuTest() {
        AddItem("Popups", R"({"class":"GUILayerInfo"})");
        AddItem("GameSettings", R"({"class":"GUIFormInfo","layer":"Popups"})");
        Resources::AddFile("GameSettings@Template.template.json", R"({"name":"x","children":[{"name":"close","components":[{"class":"GUICloseRootFormButton"}]}]})");
        AddItem("Map", R"({"class":"GUIMap","popupLayerInfo":"Popups"})");
        auto& root = MakeObject(R"({"name":"ui","components":[{"class":"PointerDispatcher"},{"class":"GUIBackComponent"},{"class":"GUIFormManager"},{"class":"TestMenuController"}],
            "children":[{"name":"popups","components":[{"class":"GUIDefaultLayer","layerReference":"Popups","loadTemplateImmediate":true}]}]})");
        menu = root.Get<TestMenuController>();
        dispatcher = root.Get<PointerDispatcher>();
        settings = DB::DBList::GetItem<IGUIFormInfo>("GameSettings", true);
        GUIFormManagerUtils::SimpleOpen(*settings, true);
    }
    void Tap(int count) {
        for (int i = 0; i < count; ++i) {
            Input::FeedTouch(0, {}, Touch::Phase::Began);
            Frames();
            Input::FeedTouch(0, {}, Touch::Phase::Ended);
            Frames();
        }
    }
    TestMenuController* menu;
    PointerDispatcher* dispatcher;
    IGUIFormInfo* settings;
};

TEST_F(DebugMenuTest, TenTapsInTheSettingsOpenItAndTenMoreCloseIt) {
    Tap(9);
    EXPECT_FALSE(menu->opened());
    Tap(1);
    EXPECT_TRUE(menu->opened());
    EXPECT_FALSE(dispatcher->enabled());
    Tap(10);
    EXPECT_FALSE(menu->opened());
    EXPECT_TRUE(dispatcher->enabled());
    Tap(10);
    EXPECT_TRUE(menu->opened());
    PressKey(Key::BackQuote);
    EXPECT_FALSE(menu->opened());
}

TEST_F(DebugMenuTest, TapsAreForgottenWithoutTheSettings) {
    Tap(9);
    GUIFormManagerUtils::SimpleClose(*settings, true);
    Frames();
    GUIFormManagerUtils::SimpleOpen(*settings, true);
    Tap(9);
    EXPECT_FALSE(menu->opened());
}

TEST_F(DebugMenuTest, TheBackKeyClosesItAndAnObjectThatGoesGivesTheInputBack) {
    PressKey(Key::BackQuote);
    EXPECT_TRUE(menu->opened());
    PressKey(Key::Back);
    EXPECT_FALSE(menu->opened());
    EXPECT_TRUE(dispatcher->enabled());
    EXPECT_TRUE(GUIFormManagerUtils::IsActiveForm(*settings)); // the key went no further
    PressKey(Key::Back);
    EXPECT_FALSE(GUIFormManagerUtils::IsActiveForm(*settings));

    menu->setEnabled(false);
    auto& other = SceneObject::CreateWith<Transform>("other");
    other.Add<TestMenuController>();
    PressKey(Key::BackQuote);
    EXPECT_FALSE(dispatcher->enabled());
    other.DestroyNow();
    EXPECT_TRUE(dispatcher->enabled());
}

} // namespace Korvastel::KX::Debugging
