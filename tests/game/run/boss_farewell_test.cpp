#include "game/actors/actors/actor_utils.h"
#include "game/battle/session/battle_session.h"
#include "game/battle/session/enemy_list.h"
#include "tests/game/battle/test_room.h"

namespace Korvastel::KX::Battle {

namespace {

// A hero before two bosses. The room is left with the test.
class BossFarewellTest : public testing::Test {
protected:
    BattleCharacterController& SpawnBoss(float x) {
        auto& boss = Spawn(room, "Thorn", {x, 14}, CharacterFaction::Opponent);
        boss.category = CharacterCategory::Boss;
        enemies->AddBossToRoom(boss);
        return boss;
    }
    int32_t HitHero() {
        auto& health = hero.componentStorage().Need<HealthRuntimeComponent>();
        int32_t before = health.currentHealth;
        IncomingDamageData damage;
        damage.initialValue = 1;
        ActorUtils::Damage(hero, damage);
        return before - health.currentHealth;
    }
    BattleRoom& room = OpenRoom();
    std::shared_ptr<BattleRoomEnemyListComponent> enemies = Make<BattleRoomEnemyListComponent>();
    BattleCharacterController& hero = Spawn(room, "Thorn", {5.5f, 3}, CharacterFaction::Player);
    BattleSession& session = SceneObject::Create("Battle").Add<BattleSession>();
    BattleCharacterController *first = nullptr, *second = nullptr;
    void SetUp() override {
        MakeObject(R"({"name":"Farewell","components":[{"class":"BossFarewell","length":1}]})");
        room.componentStorage().Add(enemies, 0);
        session.playerController = &hero;
        first = &SpawnBoss(2);
        second = &SpawnBoss(9);
    }
    void TearDown() override { ResetProcessState(); }
};

} // namespace

TEST_F(BossFarewellTest, TimeStandsStillForWhoeverBeatsTheLastOne) {
    ActorUtils::Death(*first);
    Korvastel::Test::Frames();
    EXPECT_EQ(Time::scale(), 1);
    EXPECT_EQ(HitHero(), 1);
    ActorUtils::Death(*second);
    EXPECT_EQ(HitHero(), 0); // by a shot that was already on its way
    Korvastel::Test::Frames(2);
    EXPECT_LT(Time::scale(), 0.2f);
    Korvastel::Test::Frames(100);
    EXPECT_EQ(Time::scale(), 1);
    EXPECT_EQ(HitHero(), 1);
}

TEST_F(BossFarewellTest, NobodyIsLeftInSlowTime) {
    ActorUtils::Death(*first);
    ActorUtils::Death(*second);
    Korvastel::Test::Frames(2);
    session.Pause();
    Korvastel::Test::Frames(100);
    EXPECT_EQ(Time::scale(), 0);
    session.Unpause();
    EXPECT_EQ(Time::scale(), 1);

    ActorUtils::Death(SpawnBoss(5));
    Korvastel::Test::Frames(2);
    EXPECT_LT(Time::scale(), 0.2f);
    session.sceneObject().Destroy(); // the player leaves the battle
    Korvastel::Test::Frames();
    EXPECT_EQ(Time::scale(), 1);
}

TEST_F(BossFarewellTest, WhoFallsWithTheBossHasNotBeatenHim) {
    ActorUtils::Death(*first);
    ActorUtils::Death(hero);
    ActorUtils::Death(*second);
    Korvastel::Test::Frames(2);
    EXPECT_EQ(Time::scale(), 1);
}

} // namespace Korvastel::KX::Battle
