#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/draw_list.h"
#include "framework/core/debugging/gizmos_utils.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Extended {

class Labels : public Component {
public:
    void OnDrawOverlay() override {
        shown.clear();
        for (Vector3 point : {Vector3(0, 0, 10), Vector3(0, 0, -10), Vector3(100, 0, 10), Vector3(0, -100, 10)})
            shown += GizmosUtils::DrawStringInCamera(*camera, point, "here", {0, Screen::size().y}) ? 'x' : '-';
    }
    Ref<Camera> camera;
    std::string shown;
};
KORVASTEL_TYPE(Labels, "Test") {}

TEST(GizmosUtils, LabelsPointsInSight) {
    Screen::SetSize(200, 300);
    auto& labels = SceneObject::Create("labels").Add<Labels>();
    labels.camera = &SceneObject::Create("camera").Add<Camera>();
    Korvastel::Test::Frames(2);
    EXPECT_EQ(labels.shown, "x---");

    DrawList list;
    DrawHook::DrawAll(list, nullptr);
    Vector2 low(1000, 1000), high;
    for (auto& vertex : list.vertices()) {
        low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
        high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
    }
    EXPECT_NEAR((low.x + high.x) / 2, 100, 3); // over the middle of the screen
    EXPECT_GT(low.y, 150);
    EXPECT_LT(high.y, 175);
}

} // namespace Korvastel::Extended
