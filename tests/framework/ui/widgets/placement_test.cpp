/*
 * Checks widgets whose place, number, scale or activity depends on the room around them: bubbles
 * kept on the screen, templates repeated to fill a bar, a root scaled to a camera and tabs that go
 * inactive outside their menu. The tests change a position, scale or size, let frames run and then
 * read the result. Tests that depend on the screen set its size first.
 */
#include "engine/device/screen.h"
#include "engine/time/clock.h"
#include "tests/framework/ui/binding_forms/inputs.h"
#include "tests/framework/ui/widgets/places.h"

namespace Korvastel::CanvasUI {

using Test::Frames;
using Test::RectOf;

TEST(Bubbles, StayOnTheScreen) {
    Screen::SetSize(400, 400);
    // The screen reaches 200 from its centre. At 190 a bubble of 100 ends at 240 and moves by -40;
    // at -165 it starts at -215 and moves by 15. Its own position of 7 is replaced only in the
    // directions the root handles. A screenDeltaSize of 100 takes 50 off each side, so -40 becomes
    // -90. With a horizontal contentDirection the bubbles move together: the far one ends at 250,
    // so the near one also gets -50.
    struct { const char* root; Vector2 place, shift; } cases[] = {
        {R"("direction":"Both")", {190, 0}, {-40, 0}}, {R"("direction":"Both")", {-165, -160}, {15, 10}}, {R"("direction":"Both")", {20, 30}, {0, 0}},
        {R"("direction":"Vertical")", {190, 0}, {7, 0}}, {R"("direction":"Both","screenDeltaSize":[100,0])", {190, 0}, {-90, 0}},
        {R"("direction":"Both","contentDirection":"Horizontal")", {20, 0}, {-50, 0}}, // the other one stands further right
        {"", {190, 0}, {7, 7}}};
    for (auto& [root, place, shift] : cases) {
        auto& canvas = MakeObject(Format(R"({{"name":"canvas","rect":{{}},"components":[{{"class":"Canvas","referenceSize":[0,0]}}],"children":[
            {{"name":"root","rect":{{"sizeDelta":[0,0]}},"components":[{{"class":"BubbleRoot","items":["./Far/Bubble","./Near/Bubble"]{0}}}],"children":[
                {{"name":"Near","rect":{{"position":[{1},{2}]}},"children":[{{"name":"Bubble","rect":{{"sizeDelta":[100,100],"position":[7,7]}}}}]}},
                {{"name":"Far","rect":{{"position":[200,0]}},"children":[{{"name":"Bubble","rect":{{"sizeDelta":[100,100]}}}}]}}]}}]}})",
                                         *root ? "," + std::string(root) : "", place.x, place.y));
        Frames(2);
        Vector2 moved = RectOf(canvas, "root/Near/Bubble").anchoredPosition();
        EXPECT_NEAR(moved.x, shift.x, 0.01) << root;
        EXPECT_NEAR(moved.y, shift.y, 0.01) << root;
        // Removed at once, so that the next case starts without this canvas.
        canvas.DestroyNow();
    }
}

TEST(Bubbles, StayOnTheScreenWhileTheyGrow) {
    Screen::SetSize(400, 400);
    auto& canvas = MakeObject(R"({"name":"canvas","rect":{},"components":[{"class":"Canvas","referenceSize":[0,0]}],"children":[
        {"name":"root","rect":{"position":[170,0]},"components":[{"class":"BubbleRoot","direction":"Both","items":["./Bubble"]}],"children":[{"name":"Bubble","rect":{}}]}]})");
    // The shift is in the root's units, so what sticks out is divided by the scale. At 0.8 the
    // bubble ends at 170 + 40 = 210 and moves by -10 / 0.8 = -12.5; at 1.5 it ends at 245 and
    // moves by -45 / 1.5 = -30. A scale of 0 must not be divided by, and at 0.5 the earlier shift
    // has to go again.
    for (auto [scale, shift] : {std::pair(0.0f, 0.0f), {0.8f, -12.5f}, {1.5f, -30.0f}, {0.5f, 0.0f}}) {
        canvas.FindChild("root")->transform().setLocalScale({scale, scale, 1});
        Frames();
        EXPECT_NEAR(RectOf(canvas, "root/Bubble").anchoredPosition().x, shift, 0.01) << scale;
    }
}

TEST(TiledTemplates, HoldAsManyAsFit) {
    Resources::AddFile("Star.template.json", R"({"name":"Star","rect":{}})");
    // The template sets no size and is 100 wide, so 250 holds two whole copies, 320 three and 120
    // one.
    auto& bar = MakeObject(R"({"name":"bar","rect":{"sizeDelta":[250,10]},"components":[{"class":"UITiledTemplateByRectSize","direction":"Horizontal","template":"Star"}]})");
    // Only active copies count, as surplus ones may be kept switched off for later use.
    auto count = [&] { return std::count_if(bar.children().begin(), bar.children().end(), [](auto& child) { return child->isActive() && child->name.starts_with("Star"); }); };
    Frames();
    EXPECT_EQ(count(), 2);
    RectOf(bar).setSizeDelta({320, 10});
    Frames();
    EXPECT_EQ(count(), 3);
    RectOf(bar).setSizeDelta({120, 10});
    Frames();
    EXPECT_EQ(count(), 1);

    // The copies get a name that count() doesn't take. If Clear left one behind and it were used
    // again, fewer than three would be counted at the end.
    for (auto* copy : bar.AllBelow<RectTransform>(Search::All)) copy->sceneObject().name = "Old";
    auto* tiled = bar.components().back().get();
    Types::Of(*tiled)->FindMethod("Clear", 0)->Call(tiled, {});
    EXPECT_TRUE(bar.children().empty());
    RectOf(bar).setSizeDelta({320, 10});
    Frames(2);
    EXPECT_EQ(count(), 3); // none of them one that was waiting for its next use
}

TEST(PerspectiveUI, MatchesTheCamerasView) {
    auto& world = MakeObject(R"({"name":"world","children":[{"name":"eye","position":[0,0,-10],"components":[{"class":"Camera","fieldOfView":60}]},
        {"name":"root","components":[{"class":"PerspectiveCameraUIRoot","camera":"../eye"}]}]})");
    Frames();
    // Half the height the camera sees at a distance of 10: 10 * tan(30 degrees) = 5.7735, where 30
    // is half the field of view.
    EXPECT_NEAR(world.FindChild("root")->transform().localScale().y, 5.7735f, 0.001f);
}

class MenuTabs : public Binding::BoundToInputs {};

TEST_F(MenuTabs, SleepASecondAfterTheyHaveLeft) {
    auto& menu = MakeObject(R"({"name":"menu","rect":{"sizeDelta":[100,100]},"children":[{"name":"tab","rect":{"sizeDelta":[100,100]},"components":[{"class":"MenuTabOptimization"}]}]})");
    // The tab is made without the fixture's help, so placed is set by hand for Text to read from.
    placed = menu.FindChild("tab")->components().back().get();
    Frames();
    EXPECT_EQ(Text("isActive"), "True");
    RectOf(menu, "tab").setAnchoredPosition({100, 0}); // its edge touches the screen's
    double left = Time::realNow();
    Korvastel::Test::FramesUntil([&] { return Text("isActive") == "False"; });
    // Measured in real time, with a hundredth of a second allowed for the frames' timing.
    EXPECT_GE(Time::realNow() - left, 0.99);
    // One unit of the tab is inside again. Waking up has no delay, unlike falling asleep, so a
    // single frame is enough.
    RectOf(menu, "tab").setAnchoredPosition({99, 0});
    Frames();
    EXPECT_EQ(Text("isActive"), "True");
}

} // namespace Korvastel::CanvasUI
