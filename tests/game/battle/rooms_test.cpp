#include "framework/content/factory/json_table.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/components/health.h"
#include "game/battle/achievements/room_achievements.h"
#include "game/battle/modifiers/params_modifiers.h"
#include "game/battle/rooms/room_info.h"
#include "game/battle/rooms/room_runes.h"
#include "game/run/runes/rune.h"
#include "tests/game/battle/range_battle.h"

namespace Korvastel::KX::Battle {

namespace {

using Korvastel::Test::Frames;

class Rooms : public Korvastel::Test::RangeBattle {
protected:
    static std::set<std::string> Achieved() {
        std::set<std::string> names;
        for (auto& achievement : Room()->result->achievements) names.insert(achievement->achievementInfo()->name());
        return names;
    }
    static size_t Runes() { return Scenes::FindAll<RuneComponent>().size(); }
};

using Names = std::set<std::string>;

} // namespace

TEST_F(Rooms, AreJudgedWhenTheyAreFree) {
    Start();
    Frames(10);
    EXPECT_FALSE(Room()->result->finished);
    KillAllEnemies();
    Frames(5);
    EXPECT_TRUE(Room()->result->finished);
    EXPECT_EQ(Achieved(), (Names{"Swift", "Unhurt"}));
}

TEST_F(Rooms, RememberWhatThePlayerTook) {
    Start();
    Session().playerController->componentStorage().Get<HealthRuntimeComponent>()->ReleaseDamage(1);
    KillAllEnemies();
    Frames(5);
    EXPECT_EQ(Achieved(), Names{"Swift"});
}

TEST_F(Rooms, ThatCannotBeLoadedAreLeftOut) {
    Start();
    auto broken = [] { return Make<BattleRoomStartParams>(); };
    auto good = BattleRoomUtils::CreateStartParams(*DB::DBList::GetItem<BattleRoomInfo>("RangeRoom"));
    auto& session = Session();
    session.startParams().roomProvider = Make<ListRoomProvider>(std::vector{broken(), broken(), good});
    Log::Capture log;
    session.LoadNextRoom();
    ASSERT_TRUE(WaitUntil([&] { return Room() && &Room()->startParams() == good.get(); }));
    EXPECT_TRUE(log.Contains("it has no scene"));
    EXPECT_EQ(AppComponentRegistry::GetAll<BattleRoom>().size(), 1u);

    // With no room left the battle is over.
    auto result = session.result;
    session.startParams().roomProvider = Make<ListRoomProvider>(std::vector{broken()});
    session.LoadNextRoom();
    Frames(2);
    EXPECT_TRUE(result->isGiveUp);
}

TEST_F(Rooms, HoldSomethingToHealNowAndThen) {
    Start();
    auto heal = Make<AutoSpawnHealInRoom>();
    heal->InitializeRoom(*Room()); // the first of five
    heal->spawnEvery = 0;
    heal->InitializeRoom(*Room());
    EXPECT_EQ(Runes(), 0u);
    heal->spawnEvery = 1;
    heal->InitializeRoom(*Room());
    EXPECT_EQ(Runes(), 1u);
    Room()->startParams().componentStorage.Add(
        Make<BattleRuneComponent>(BattleRuneStartParams{DB::DBList::GetItem<RuneMap>().healRuneInfo, {}}));
    heal->InitializeRoom(*Room());
    EXPECT_EQ(Runes(), 1u);
}

TEST_F(Rooms, CanBeChangedByContentBeforeTheyBegin) {
    constexpr const char* text =
        R"({"type": "CompositeBattleStartParamsModifier", "list": [{}, {"type": "RandomBattleStartParamsModifier", "list": [
        {"weight": 0, "modifier": {"type": "ScreenEffectBattleStartParamsModifier", "formInfo": "Thorn"}}, {"weight": 2, "modifier": {"type": "DisablePlayerExitModifier"}}]},
        {"type": "DBItemTemplateBattleStartParamsModifier", "itemName": "Swift", "template": "Template"}]})";
    auto& serializer = Factory::Json::SerializerOf<IBattleStartParamsModifier>();
    auto json = Json::Hash::FromString(text);
    for (int pass = 0; pass < 2; ++pass) { // as it stands, and as it is written back
        auto modifier = serializer.Deserialize(json);
        ASSERT_TRUE(modifier);
        BattleStartParams params;
        modifier->Apply(params);
        EXPECT_FALSE(params.playerCanExit);
        EXPECT_EQ(params.componentStorage.GetComponents<IBattleInitializer>().size(), 1u);
        json = std::make_shared<Json::Hash>();
        serializer.Serialize(modifier, json);
    }
}

TEST_F(Rooms, CanBeMadeOfMarkersInAScene) {
    Resources::AddFile("Scenes/Markers.scene.json", R"({"objects": [
        {"name": "Test battle", "components": [{"class": "DelayedEventController"}, {"class": "TestBattleController", "settings": "RangeSettings", "autoStartBattle": true}]},
        {"name": "Size", "components": [{"class": "RoomSizeComponent", "size": [12, 9]}]},
        {"name": "SpawnPoint", "position": [4, 2, 0]},
        {"name": "Boss", "position": [6, 7, 0], "components": [{"class": "EnemySpawnPoint", "characterInfo": "Thorn", "spawnAsBoss": true}]},
        {"name": "Camera", "components": [{"class": "Camera", "isMain": true}]}]})");
    Log::Capture log;
    Start("Markers");
    EXPECT_TRUE(log.Contains("No environment"));
    EXPECT_EQ(Room()->startParams().roomSize, Vector2(12, 9));
    EXPECT_LT((Session().playerController->transform().position() - Vector3(4, 2, 0)).magnitude(), 0.1f);
    ASSERT_TRUE(WaitUntil([] { return Enemies().enemies().size() == 1; }));
    EXPECT_TRUE(Enemies().hasBosses());
}

} // namespace Korvastel::KX::Battle
