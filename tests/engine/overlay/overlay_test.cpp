#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/graphics/draw_list.h"
#include "engine/overlay/overlay.h"
#include "engine/ui/pointer_dispatcher.h"
#include "tests/support/scene_test.h"

namespace Korvastel::OverlayTest {

using Test::Frames;

class Panel : public Component {
public:
    void OnDrawOverlay() override {
        Overlay::Window window("Server");
        Overlay::Text("Waiting");
        if (Overlay::Button("Succeed##1")) ++presses;
        Overlay::InputText("name", name);
    }
    int presses = 0;
    std::string name;
};
KORVASTEL_TYPE(Panel, "Test") {}

static DrawList Drawn() {
    DrawList list;
    DrawHook::DrawAll(list, nullptr);
    return list;
}

TEST(Overlay, AnswersTheDeveloperWithoutAScreen) {
    Screen::SetSize(300, 300);
    Frames();
    EXPECT_TRUE(Drawn().calls().empty());
    EXPECT_FALSE(Overlay::Button("outside"));
    auto& panel = SceneObject::Create("panel").Add<Panel>();
    Frames(2); // the window takes its size in the first
    EXPECT_FALSE(Drawn().calls().empty());

    // Somewhere below the title is the button.
    for (float y = 215; y > 150 && !panel.presses; y -= 4) {
        Input::FeedPointer({80, y});
        Frames();
        Input::FeedTouch(1, {80, y}, Touch::Phase::Began);
        Input::FeedTouch(1, {80, y}, Touch::Phase::Ended);
        Frames(3);
    }
    EXPECT_EQ(panel.presses, 1);
    panel.setEnabled(false);
    Frames();
    EXPECT_TRUE(Drawn().calls().empty());
}

TEST(Overlay, KeepsPointersFromTheScreenBelow) {
    Screen::SetSize(300, 300);
    MakeObject(R"({"rect":{},"components":[{"class":"Canvas","referenceSize":[0,0]},{"class":"Graphic"}]})");
    auto& panel = SceneObject::Create("panel").Add<Panel>();
    Frames(2);
    auto hits = [](Vector2 position) {
        std::vector<Graphic*> found;
        PointerDispatcher::FindHits(position, found);
        return found.size();
    };
    EXPECT_EQ(hits({80, 220}), 0u);
    EXPECT_EQ(hits({10, 10}), 1u);
    panel.setEnabled(false);
    Frames();
    EXPECT_EQ(hits({80, 220}), 1u);
}

} // namespace Korvastel::OverlayTest
