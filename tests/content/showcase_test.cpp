#include "engine/animation/animation_player.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/graphics/particle_system.h"
#include "engine/physics/body.h"
#include "engine/sound/audio_source.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "tests/support/scene_test.h"

namespace Korvastel::ContentTest {

using Test::Frames;

// The scene as the player gets it.
class Showcase : public testing::Test {
protected:
    Showcase() {
        Korvastel::Test::OpenContent();
        Screen::SetSize(720, 1280);
        Scenes::Load("Showcase");
        Frames(3);
    }
    ~Showcase() override { EXPECT_EQ(_log.text(), ""); }
    static SceneObject& At(const char* root, const char* path) { return *Scenes::FindObject(root)->FindChild(path); }
    static Vector2 MiddleOf(SceneObject& object) {
        auto& rect = *Cast<RectTransform>(object.transform());
        return rect.localToWorld().Point(rect.rect().center()).xy(); // of a canvas over the screen, in pixels
    }
    static void Touch(Vector2 position, Touch::Phase phase) {
        Input::FeedTouch(0, position, phase);
        Frames();
    }
    static void Tap(SceneObject& object) {
        Touch(MiddleOf(object), Touch::Phase::Began);
        Touch(MiddleOf(object), Touch::Phase::Ended);
    }
private:
    Log::Capture _log;
};

TEST_F(Showcase, AnswersTouches) {
    auto& list = *Scenes::Find<ScrollView>();
    auto& wish = At("Wishes", "Amber");
    auto& lantern = At("Lanterns", "Amber");
    Tap(wish);
    EXPECT_TRUE(lantern.Get<AnimationPlayer>()->isPlaying());
    EXPECT_GT(lantern.FindChild("Sparks")->Get<ParticleSystem>()->count(), 0u);

    // A drag moves the list and presses no wish.
    auto& other = At("Lanterns", "Rose");
    Vector2 start = MiddleOf(At("Wishes", "Rose")), before = MiddleOf(wish);
    Touch(start, Touch::Phase::Began);
    for (float way = 20; way <= 120; way += 20) Touch(start + Vector2(0, way), Touch::Phase::Moved);
    EXPECT_NEAR(MiddleOf(wish).y - before.y, 120, 1);
    EXPECT_LT(list.verticalNormalizedPosition(), 0.9f);
    Touch(start + Vector2(0, 120), Touch::Phase::Ended);
    EXPECT_FALSE(other.Get<AnimationPlayer>()->isPlaying());

    Tap(At("Choices", "Breeze"));
    Frames(20);
    EXPECT_GT(other.Get<Body>()->velocity.magnitude(), 1.5f);
}

TEST_F(Showcase, MovesAndSoundsByItself) {
    bool touched = false;
    auto& boat = *At("Water", "Leaf boat").Get<Body>();
    for (int i = 0; i < 1000; ++i) {
        Frames();
        std::vector<Contact> contacts;
        boat.GetContacts(contacts);
        touched |= !contacts.empty();
    }
    EXPECT_TRUE(touched);
    for (auto* body : Scenes::FindAll<Body>()) EXPECT_LT(body->transform().position().magnitude(), 5.5f) << body->sceneObject().path(); // in the pond
    EXPECT_GT(Scenes::FindObject("Music")->Get<AudioSource>()->volume, 0.6f);
    EXPECT_TRUE(At("Also", "Arabic").Get<Text>()->Generate().rightToLeft());
}

} // namespace Korvastel::ContentTest
