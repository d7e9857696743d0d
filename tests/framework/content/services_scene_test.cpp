#include "engine/device/device.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/ui/text.h"
#include "tests/support/scene_test.h"

namespace Korvastel {

using Test::Frames;

namespace {

class ServicesScene : public testing::Test {
protected:
    void Open(const char* platform) {
        Korvastel::Test::OpenContent();
        Device::SetPlatform(platform);
        Screen::SetSize(720, 1280);
        Scenes::Load("Services");
        Frames(2);
    }
    static std::string TextOf(const char* object, const char* child) { return Scenes::FindObject(object)->FindChild(child)->Get<Text>()->text(); }
    static void Press(const char* button) {
        Vector2 position = Scenes::FindObject(button)->transform().position().xy();
        for (auto phase : {Touch::Phase::Began, Touch::Phase::Ended}) {
            Input::FeedTouch(0, position, phase);
            Frames();
        }
    }
};

} // namespace

TEST_F(ServicesScene, LivesOnWhatContentSays) {
    Open("Linux");
    std::string started;
    for (auto& module : Scenes::FindObject("App")->children()) started += module->name + ' ';
    EXPECT_EQ(started, "EveningClock EveningBalance EveningStorage ");
    EXPECT_EQ(TextOf("Storage", "Description"), "Keeps your game in files");
    EXPECT_TRUE(Scenes::FindObject("Storage lantern")->FindChild("Light")->isActive());

    EXPECT_EQ(TextOf("Song", "Label"), "Play the evening song");
    Press("Song");
    EXPECT_EQ(TextOf("Song", "Label"), "Back to silence");
    Press("Russian");
    EXPECT_EQ(TextOf("Song", "Label"), "Вернуть тишину");
    EXPECT_EQ(TextOf("Clock", "Title"), "Часы");
    EXPECT_EQ(Scenes::FindObject("Game")->Get<Text>()->text(), "Korvastel"); // only English has it
    Press("Song");
    EXPECT_EQ(TextOf("Song", "Label"), "Включить вечернюю песню");
}

TEST_F(ServicesScene, StartsTheServicesOfThePlatform) {
    Open("Android");
    EXPECT_EQ(TextOf("Storage", "Description"), "Keeps your game in the settings");
}

} // namespace Korvastel
