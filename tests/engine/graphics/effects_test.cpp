#include "engine/graphics/line_renderer.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/graphics/particle_system.h"
#include "engine/graphics/shapes.h"
#include "engine/math/random.h"
#include "tests/support/scene_test.h"

// What must be right also without a screen.
namespace Korvastel::EffectsTest {

using Test::Frames;

TEST(SkinnedMesh, FollowsItsBonesAndToleratesMissingOnes) {
    Resources::AddFile("Arm.asset.json", R"({"class":"TurnedMesh","outline":[[1,0],[1,2],[1,4]],"joints":[0,2,4],"sides":4})");
    auto& arm = MakeObject(
        R"({"name":"arm","position":[10,0,0],"components":[{"class":"SkinnedMeshRenderer","mesh":"Arm","bones":["./a","./a/b","./a/b/c"]}],
        "children":[{"name":"a","children":[{"name":"b","position":[0,2,0],"children":[{"name":"c","position":[0,2,0]}]}]}]})");
    auto& renderer = *arm.Get<SkinnedMeshRenderer>();
    auto near = [](Vector3 a, Vector3 b) { return (a - b).magnitude() < 1e-3f; };
    EXPECT_PRED2(near, renderer.bounds().center, Vector3(10, 2, 0));
    EXPECT_PRED2(near, renderer.bounds().extents, Vector3(1, 2, 1));
    renderer.bones[1]->setLocalEuler({0, 0, 90}); // the upper half now points to the left
    EXPECT_PRED2(near, renderer.bounds().min(), Vector3(8, 0, -1));
    EXPECT_PRED2(near, renderer.bounds().max(), Vector3(11, 3, 1));
    renderer.bones[1]->sceneObject().DestroyNow();
    renderer.bones.pop_back();
    EXPECT_PRED2(near, renderer.bounds().max(), Vector3(11, 4, 1));
}

TEST(Trail, StartsAnewWhereAReusedObjectAppears) {
    auto& object = SceneObject::Create("shot");
    auto& trail = object.Add<TrailRenderer>();
    trail.startWidth = trail.endWidth = 0;
    trail.time = 0.1f;
    for (int i = 0; i <= 10; ++i) {
        object.transform().setPosition({static_cast<float>(i), 0, 0});
        Frames();
    }
    EXPECT_NEAR(trail.bounds().size().x, 5, 1.1f); // a tenth of a second is five frames
    object.SetActive(false);
    object.SetActive(true); // still at its old place
    object.transform().setPosition({0, 50, 0});
    Frames();
    EXPECT_EQ(trail.bounds(), (Bounds{{0, 50, 0}, {}}));
    trail.Clear();
    EXPECT_EQ(trail.bounds().center, Vector3(0, 50, 0));
}

TEST(Line, IsAsLargeAsItsPointsAndWidth) {
    auto& line = SceneObject::Create("beam").Add<LineRenderer>();
    line.transform().setPosition({5, 5, 5});
    EXPECT_EQ(line.bounds(), (Bounds{{5, 5, 5}, {}}));
    line.positions = {{0, 0, 0}, {NAN, 0, 0}, {4, 0, 0}};
    EXPECT_EQ(line.bounds(), (Bounds{{2, 0, 0}, {2.5f, 0.5f, 0.5f}}));
}

TEST(Particles, AreThrownAtTheirTimesAndDie) {
    auto& object = SceneObject::Create("sparks");
    auto& sparks = object.Add<ParticleSystem>();
    sparks.duration = 0.2f;
    sparks.bursts = {{0, 5}, {0.1f, 3}, {0.2f, 100}};
    sparks.life = {0.15f, 0.15f};
    Frames();
    EXPECT_EQ(sparks.count(), 5u);
    Frames(5);
    EXPECT_EQ(sparks.count(), 8u);
    Frames(30);
    EXPECT_EQ(sparks.count(), 0u);
    EXPECT_FALSE(sparks.isPlaying());

    sparks.bursts.clear();
    sparks.rate = 100;
    sparks.loops = true;
    sparks.most = 12;
    sparks.length = 10;
    sparks.speed = {0, 0};
    sparks.Play();
    Frames(3);
    EXPECT_EQ(sparks.count(), 6u);
    EXPECT_GT(sparks.bounds().size().y, 0.5f);
    EXPECT_LE(sparks.bounds().max().y, 10.5f);
    Frames(20);
    EXPECT_EQ(sparks.count(), 12u);
    sparks.Stop();
    Frames(4);
    EXPECT_GT(sparks.count(), 0u);
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(sparks.count(), 0u);
    EXPECT_TRUE(sparks.isPlaying());
    sparks.Stop(); // before anything was drawn
    Frames();
    EXPECT_EQ(sparks.count(), 0u);
}

} // namespace Korvastel::EffectsTest
