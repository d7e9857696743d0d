#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/virtual_camera.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/scene/smooth.h"
#include "tests/support/scene_test.h"

namespace Korvastel::VirtualCameraTest {

using Test::Frames;

// Looks at a hero who runs at 6 units a second, as a health bar does.
class Watcher : public Component {
public:
    void OnFrame() override { known.push_back(hero->position().x); }
    void OnLateFrame() override {
        seen.push_back(hero->position().x);
        onScreen = Camera::Main()->WorldToViewport(hero->position()).x;
    }
    Ref<Transform> hero;
    std::vector<float> known, seen;
    float onScreen = 0;
};
KORVASTEL_TYPE(Watcher, "Test") {}

class VirtualCameraTest : public testing::Test {
protected:
    VirtualCameraTest() {
        watcher.hero = &hero.transform(); // older than the camera: it would see the last frame's picture if cameras moved with the others
        hero.Add<Body>().velocity = {6, 0};
        hero.Add<Smooth>();
        auto& lens = SceneObject::Create("lens", &rig);
        lens.transform().setLocalPosition({0, -4, -10});
        lens.Add<Camera>().isMain = true;
        camera.follow = &hero.transform();
    }
    Watcher& watcher = SceneObject::Create("watcher").Add<Watcher>();
    SceneObject& hero = SceneObject::Create("hero");
    SceneObject& rig = SceneObject::Create("rig");
    VirtualCamera& camera = rig.Add<VirtualCamera>();
};

TEST_F(VirtualCameraTest, WhatMovesInStepsIsSeenToMoveEvenly) {
    Frames(5, 1 / 60.0);
    for (int i = 0; i < 60; ++i) {
        Frames(1, 1 / 60.0);
        EXPECT_NEAR(watcher.seen.end()[-1] - watcher.seen.end()[-2], 0.1f, 1e-3f);
        EXPECT_NEAR(watcher.onScreen, 0.5f, 1e-5f);
    }
    for (float place : watcher.known) EXPECT_NEAR(place / 0.12f, std::round(place / 0.12f), 1e-3f); // the game knows the steps' places

    hero.transform().setPosition({50, 0, 0}); // a jump is no movement
    Frames(1, 1 / 60.0);
    EXPECT_GE(watcher.seen.back(), 50);
}

TEST_F(VirtualCameraTest, StaysWithinItsConfiner) {
    auto& border = SceneObject::Create("border").Add<PolygonCollider>();
    border.trigger = true;
    border.setPoints({{-1, -2}, {1, -2}, {1, 3}, {-1, 3}});
    rig.Add<CameraConfiner>().boundingShape = &border;
    rig.transform().setPosition({0, 0, 2});
    auto follow = [&](Vector3 place) {
        hero.Get<Body>()->velocity = {};
        hero.transform().setPosition(place);
        Frames();
        return rig.transform().position();
    };
    EXPECT_EQ(follow({0.5f, 1, -3}), Vector3(0.5f, 1, 2));
    EXPECT_EQ(follow({7, 9}), Vector3(1, 3, 2));
    EXPECT_EQ(follow({0, -5}), Vector3(0, -2, 2));
    camera.damping = 0.1f;
    follow({0, 3});
    Frames(4);
    EXPECT_NEAR(rig.transform().position().y, 2.5f, 0.01f); // nine tenths of its way
    watcher.setEnabled(false);
    hero.DestroyNow();
    Frames();
    EXPECT_NEAR(rig.transform().position().y, 2.5f, 0.01f);
}

TEST_F(VirtualCameraTest, ShowsItsFullWidthOnNarrowScreens) {
    auto& lens = *Camera::Main();
    lens.fullAspect = 0.5f;
    for (bool flat : {false, true}) {
        lens.orthographic = flat;
        auto see = [&](int width, int height) {
            Screen::SetSize(width, height);
            Vector3 part = lens.WorldToViewport({1, 2, 0}), clip = lens.toClip().Point({1, 2, 0});
            EXPECT_NEAR(clip.x / (flat ? 1 : part.z), part.x * 2 - 1, 1e-5f); // what is drawn agrees
            return part.xy() - Vector2(0.5f, 0.5f);
        };
        Vector2 full = see(500, 1000), narrow = see(250, 1000), wide = see(1000, 1000);
        EXPECT_NEAR(narrow.x, full.x, 1e-5f);
        EXPECT_NEAR(narrow.y, full.y / 2, 1e-5f);
        EXPECT_NEAR(wide.x, full.x / 2, 1e-5f);
        EXPECT_NEAR(wide.y, full.y, 1e-5f);
    }
}

} // namespace Korvastel::VirtualCameraTest
