#include "engine/app/background.h"
#include "engine/graphics/graphics_device.h"
#include "game/basics/events/battle_event_controller.h"
#include "game/battle/session/battle_room.h"
#include "game/battle/session/room_exit.h"
#include "tests/game/play/played_runs.h"
#include <SDL2/SDL.h>

namespace Korvastel::Test {

using namespace KX::Battle;
using AppComponents::AppComponentRegistry;

namespace {

// Plays while the phone's main runs the frames. The game is quit when the player is in the camp and has no more battles to fight.
class Evening : PlayedRuns { // only for its eyes; there is never one
public:
    static inline std::string battle;
    static inline int comesHome = 0;
    static void Play() { // at the beginning of each frame
        if (Time::frame() == 20) {
            EXPECT_GT(GraphicsDevice::drawCalls(), 0);
            GraphicsDevice::Close(); // the rest would take minutes without a graphics chip
        }
        if (Time::frame() % 20 == 0) Look();
        if (Time::frame() > 5000) Frame::Quit();
        Background::Post(&Play);
    }
private:
    static void Look() {
        Background::WaitForWork();
        for (auto [form, button] : {std::pair("AgreementForm", "Accept"), {"PerkChoice", "ListItem_0"}, {"BattleResult", "Home"}})
            if (auto* shown = FindShown(form, button)) return Tap(*shown);
        auto* session = AppComponentRegistry::Get<BattleSession>();
        auto* room = AppComponentRegistry::Get<BattleRoom>();
        if (room && room->result->started) BattleEventController::Queue(Make<RoomExitBattleEvent>());
        if (session || !Form("MenuForm") || Form("StartForm") || Form("LoadingForm")) return;
        ++comesHome;
        if (battle.empty()) Frame::Quit();
        else StartStage(std::exchange(battle, ""));
    }
    static void Tap(SceneObject& object) {
        auto& place = *Cast<RectTransform>(object.transform());
        for (auto phase : {Touch::Phase::Began, Touch::Phase::Ended}) Input::FeedTouch(0, place.ToWorld(place.rect().center()).xy(), phase);
    }
};

} // namespace

TEST(Phone, PlaysWhatIsInItsPackage) {
    TestFolder phone;
    ASSERT_EQ(std::system((KORVASTEL_PACKAGE " " + phone.path).c_str()), 0);
    phone.SavePlayer();
    std::filesystem::create_directories(phone.path + "/korvastel/korvastel");
    std::filesystem::rename(phone.path + "/LocalStorage", phone.path + "/korvastel/korvastel/LocalStorage");
    auto before = std::filesystem::current_path();
    std::filesystem::current_path(phone.path);
    std::pair<const char*, const char*> settings[] = {{"SDL_VIDEODRIVER", "offscreen"}, {"SDL_AUDIODRIVER", "dummy"}, {"XDG_DATA_HOME", phone.path.c_str()}};
    for (auto [name, value] : settings) setenv(name, value, 1);
    Evening::battle = "Pond";
    Background::Post(&Evening::Play);
    EXPECT_EQ(SDL_main(0, nullptr), 0);
    EXPECT_EQ(Evening::comesHome, 2);
    for (auto [name, value] : settings) unsetenv(name);
    std::filesystem::current_path(before);
}

} // namespace Korvastel::Test
