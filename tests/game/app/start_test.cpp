#include "engine/app/background.h"
#include "engine/app/data_folder.h"
#include "engine/ui/selectable.h"
#include "framework/core/json/json_values_utils.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/app/action_queue/action_queue_controller.h"
#include "game/app/menu/force_update.h"
#include "game/app/menu/menu_start.h"
#include "game/app/start/app_start.h"
#include "game/app/statistics/app_statistics.h"
#include "tests/support/scene_test.h"
#include <filesystem>

namespace Korvastel::KX::Start {

using Test::Frames;

namespace {

// The game's own content, from the start scene on.
class StartTest : public testing::Test {
protected:
    StartTest() {
        Open();
    }
    ~StartTest() override {
        Background::WaitForWork();
        std::filesystem::remove_all(_folder);
    }
    void Open() {
        Korvastel::Test::OpenContent();
        DataFolder::Open(_folder);
        // Nobody answers there.
        Resources::AddFile("App/GameServer.asset.json", R"({"class":"GameServerSettings","mainHost":{"host":"http://127.0.0.1","port":9},"storageSourceReference":"ServerStorage"})");
    }
    void Start() {
        Scenes::Load("Start");
        Frames(5);
    }
    static Forms::GUIForm* Form(const char* name) {
        auto* info = DB::DBList::GetItem<Forms::IGUIFormInfo>(name, true);
        return Forms::GUIFormManagerUtils::FindFormInstance(*info);
    }
    static bool Wait(const char* form, bool open = true) {
        return Korvastel::Test::FramesUntil([&] { return (Form(form) != nullptr) == open; });
    }
    std::string _folder = testing::TempDir() + "korvastel-start-" + std::to_string(getpid());
};

} // namespace

TEST_F(StartTest, ANewPlayerAgreesOnceAndGetsToTheMenu) {
    Log::Capture log;
    Start();
    ASSERT_TRUE(Wait("AgreementForm"));
    auto* app = AppComponentRegistry::Get<AppStart>();
    EXPECT_TRUE(app->isLoading());
    EXPECT_FALSE(Form("MenuForm"));
    Form("AgreementForm")->sceneObject().GetBelow<Button>()->Click();
    ASSERT_TRUE(Wait("StartForm", false));
    EXPECT_TRUE(Form("MenuForm"));
    EXPECT_TRUE(app->started());
    auto* statistics = AppComponentRegistry::Get<Statistics::ProfileStatistics>();
    EXPECT_EQ(statistics->sessionCount(), 1);
    auto createdAt = statistics->createdAt();
    Frame::AppQuit();

    ResetProcessState(); // and the next day
    Open();
    Start();
    ASSERT_TRUE(Wait("MenuForm"));
    statistics = AppComponentRegistry::Get<Statistics::ProfileStatistics>();
    EXPECT_EQ(statistics->sessionCount(), 2);
    EXPECT_EQ(statistics->createdAt(), createdAt);
    for (auto& line : log.lines) EXPECT_TRUE(line.level == Log::Level::Info || line.text == "No cloudController component") << line.text;
}

} // namespace Korvastel::KX::Start
