/*
 * Follows the screen's insets from the provider through the controller to the handlers on a form's
 * parts. The fixture sets a screen with insets, registers a layer and a form and builds the
 * screens object; Open then shows the form and waits for it. The tests compare offsets and
 * paddings, first for a form just opened and then after the insets, the controller or the provider
 * have changed.
 */
#include "engine/device/screen.h"
#include "engine/ui/layout_group.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "framework/ui/widgets/safe_area/safe_area_controller.h"
#include "framework/ui/widgets/safe_area/screen_safe_area_provider.h"
#include "tests/framework/ui/widgets/places.h"
#include "tests/support/content.h"

namespace Korvastel::Extended::SafeArea {

using Providers::ScreenSafeAreaProvider;
using Test::Frames;
using Test::RectOf;

// The order is bottom, top, left, right, unlike Screen::SetInsets, which takes left, right, top,
// bottom.
static void ExpectInsets(const SafeAreaInput& input, float bottom, float top, float left, float right) {
    EXPECT_EQ(input, (SafeAreaInput{bottom, top, left, right})) << input.bottom << ' ' << input.top << ' ' << input.left << ' ' << input.right;
}

TEST(SafeArea, IsWhatTheScreenLeaves) {
    // The area starts 102 above the bottom and ends at 102 + 2148 = 2250, which leaves 90 of 2340
    // at the top.
    ExpectInsets(ScreenSafeAreaProvider::CreateSafeArea(1080, 2340, {0, 102, 1080, 2148}), 102, 90, 0, 0);
    // Halves go to the even neighbour: 10.5 on the left becomes 10, and so does the 100 - 90.5 =
    // 9.5 on the right.
    ExpectInsets(ScreenSafeAreaProvider::CreateSafeArea(100, 100, {10.5f, 0, 80, 100}), 0, 0, 10, 10);
}

class SafeForms : public testing::Test {
protected:
    SafeForms() {
        Screen::SetSize(1080, 2340);
        Screen::SetInsets(0, 0, 90, 102);
        Korvastel::Test::AddItem("Layer", R"({"class":"GUILayerInfo"})");
        Korvastel::Test::AddForm("Form", R"({"class":"GUIForm"})", R"("rect":{},"children":[
            {"name":"inset","rect":{"anchorMin":[0,0],"anchorMax":[1,1]},"components":[{"class":"SafeAreaHandlerRectTransformOffset","padding":{"left":3}}]},
            {"name":"column","active":false,"rect":{},"components":[{"class":"VerticalLayoutGroup"},{"class":"SafeAreaHandlerLayoutGroup","scale":{"top":0.5}}]},
            {"name":"bar","rect":{"anchorMin":[0,1],"anchorMax":[1,1],"sizeDelta":[0,0]},"components":[{"class":"SafeAreaHandlerRectTransform","direction":"Vertical"}]},
            {"name":"page","rect":{"anchorMin":[0,0],"anchorMax":[1,1],"pivot":[0.5,1],"position":[5,0],"sizeDelta":[-10,0]},"components":[{"class":"SafeAreaHandlerRectTransform","direction":"Vertical"}]}])");
        screens = &MakeObject(R"({"name":"screens","rect":{},"components":[{"class":"Canvas","referenceSize":[540,1170]},{"class":"GUIFormManager"},
            {"class":"ScreenSafeAreaProvider"},{"class":"SafeAreaController"}],
            "children":[{"name":"layer","rect":{"anchorMin":[0,0],"anchorMax":[1,1],"sizeDelta":[0,0]},"components":[{"class":"GUIDefaultLayer","layerReference":"Layer"}]}]})");
        Frames();
    }
    // Opening takes some frames, so this waits until the instance can be found. Two more frames
    // let its handlers apply the insets before anything is read.
    SceneObject& Open() {
        auto& info = *DB::DBList::GetItem<Forms::IGUIFormInfo>("Form");
        Forms::GUIFormManagerUtils::SimpleOpen(info, true);
        Korvastel::Test::FramesUntil([&] { return Forms::GUIFormManagerUtils::FindFormInstance(info); });
        Frames(2);
        return Forms::GUIFormManagerUtils::FindFormInstance(info)->sceneObject();
    }
    SceneObject* screens;
};

TEST_F(SafeForms, StayInside) {
    auto& form = Open();
    // The handler's own padding of 3 is added to a left inset of 0, and 102 pixels at the bottom
    // are 51 units.
    EXPECT_EQ(RectOf(form, "inset").offsetMin(), Vector2(3, 51)); // two pixels are a unit
    EXPECT_EQ(RectOf(form, "inset").offsetMax(), Vector2(0, -45));
    // The top inset of 45 units is halved by the scale to 22.5 and rounded to 23; the bottom one
    // keeps its 51. The column is inactive and still has to get its padding.
    EXPECT_EQ(form.FindChild("column")->Get<LayoutGroup>()->padding(), (Padding{0, 0, 23, 51}));
    EXPECT_EQ(RectOf(form, "bar").sizeDelta(), Vector2(0, -45));
    // Only the vertical edges move. Position 5, width -10 and pivot 0.5 give horizontal offsets of
    // 5 + 5 = 10 and 5 - 5 = 0, and both must stay.
    EXPECT_EQ(RectOf(form, "page").offsetMin(), Vector2(10, 51));
    EXPECT_EQ(RectOf(form, "page").offsetMax(), Vector2(0, -45));
}

TEST_F(SafeForms, FollowTheScreen) {
    auto& form = Open();
    // 40 pixels on the left are 20 units, and with the padding of 3 the offset is 23.
    Screen::SetInsets(40, 40, 0, 0);
    Frames();
    EXPECT_EQ(RectOf(form, "inset").offsetMin(), Vector2(23, 0));
    screens->Get<SafeAreaController>()->setEnabled(false);
    Screen::SetInsets(0, 0, 0, 0);
    Frames();
    // While the controller is off, the form keeps the insets it was given last.
    EXPECT_EQ(RectOf(form, "inset").offsetMin(), Vector2(23, 0));
    screens->Get<SafeAreaController>()->setEnabled(true);
    screens->Get<ScreenSafeAreaProvider>()->customSafeAreaOffset.left = 10;
    // This takes effect at once, with no frame in between. The screen has no insets now, so the 10
    // extra pixels give 5 units, and 8 with the padding.
    screens->Get<ScreenSafeAreaProvider>()->MarkAsChanged();
    EXPECT_EQ(RectOf(form, "inset").offsetMin(), Vector2(8, 0));
    Screen::SetInsets(40, 20, 0, 0); // a phone may tell this before its new size or after it
    Screen::SetSize(2340, 1080);
    // The insets outlast the change of size: 2340 - 40 - 20 leaves a width of 2280.
    EXPECT_EQ(Screen::safeArea(), Rect(40, 0, 2280, 1080));
}

} // namespace Korvastel::Extended::SafeArea
