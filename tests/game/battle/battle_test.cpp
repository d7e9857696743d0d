#include "game/actors/actors/actor_utils.h"
#include "game/actors/components/health.h"
#include "game/actors/components/moving.h"
#include "game/app/gui/app_settings_info.h"
#include "game/battle/rooms/battle_room.h"
#include "game/battle/waves/enemy_list.h"
#include "game/collection/inventory/inventory_controller.h"
#include "game/economy/currencies/currency_controller.h"
#include "tests/game/battle/played_game.h"

namespace Korvastel::KX::Battle {

namespace {

using Korvastel::Test::Frames;
using Korvastel::Test::FramesUntil;

class PlayedBattle : public Korvastel::Test::PlayedGame {
protected:
    static int32_t Coins() { return Economy::CurrencyUtils::GetAmount(DB::DBList::GetItem<GUI::AppSettingsInfo>().softCurrencyInfo); }
    static BattleRoom* Room() { return AppComponentRegistry::Get<BattleRoom>(); }
    void StartBattle() {
        ASSERT_TRUE(Wait("AgreementForm"));
        Press("AgreementForm", "Accept");
        ASSERT_TRUE(Wait("StartForm", false));
        ASSERT_TRUE(Wait("MenuForm"));
        Frames(60);
        Press("MenuForm", "SetOut");
        ASSERT_TRUE(FramesUntil([] { return Room() && Room()->result->started; }));
        Frames(60);
    }
};

} // namespace

TEST_F(PlayedBattle, ARoomIsFoughtToItsEndAndItsCoinsStay) {
    StartBattle();
    auto& enemies = *Room()->componentStorage().Get<BattleRoomEnemyListComponent>();
    ASSERT_EQ(enemies.enemies().size(), 3u);
    auto& player = *AppComponentRegistry::Get<BattleSession>()->playerController;

    Vector3 start = player.transform().position();
    Walk({1, 0}, 20);
    EXPECT_GT(player.transform().position().x, start.x + 1);
    Vector3 stood = player.transform().position();
    Frames(10);
    EXPECT_LT((player.transform().position() - stood).magnitude(), 0.2f);

    // He stands and shoots by himself. That he lives through it is not what is tested.
    auto& health = *player.componentStorage().Get<HealthRuntimeComponent>();
    ASSERT_TRUE(FramesUntil([&] {
        TakePerk();
        health.currentHealth = health.maxHealth();
        return !enemies.hasAliveEnemies();
    }));
    Frames(5);
    EXPECT_TRUE(Room()->result->finished);

    int32_t before = Coins();
    ASSERT_TRUE(FramesUntil([&] {
        TakePerk();
        Vector2 way = Room()->startParams().exitPosition + Vector2(0.5f, 1) - player.transform().position().xy();
        Walk(std::abs(way.x) > 0.3f ? Vector2(way.x > 0 ? 1.f : -1.f, 0) : Vector2(0, 1), 2);
        return Form("BattleResult") != nullptr;
    }));
    Frames(60);
    Press("BattleResult", "Home");
    ASSERT_TRUE(Wait("MenuForm"));
    EXPECT_FALSE(AppComponentRegistry::Get<BattleSession>());
    EXPECT_EQ(Coins(), before + 24);

    Close();
    Open();
    ASSERT_TRUE(Wait("MenuForm"));
    EXPECT_EQ(Coins(), before + 24);
}

TEST_F(PlayedBattle, NobodySetsOutWithoutAWeapon) {
    ASSERT_TRUE(Wait("AgreementForm"));
    Press("AgreementForm", "Accept");
    ASSERT_TRUE(Wait("MenuForm"));
    Frames(60);
    auto& inventory = *AppComponentRegistry::Get<Inventory::InventoryController>();
    inventory.Unequip(*inventory.slots()[0]);
    Log::Capture log;
    Press("MenuForm", "SetOut");
    Frames(30);
    EXPECT_TRUE(log.Contains("Nobody sets out"));
    EXPECT_TRUE(Form("MenuForm"));
    EXPECT_FALSE(Room());
}

TEST_F(PlayedBattle, StandsStillWhileThePlayerIsAwayAndCanBeGivenUp) {
    StartBattle();
    auto& session = *AppComponentRegistry::Get<BattleSession>();
    Frame::AppPause(true);
    Frame::AppPause(false);
    ASSERT_TRUE(Wait("BattlePause"));
    Frames(60);
    EXPECT_TRUE(session.IsPaused());
    Press("BattlePause", "Resume");
    ASSERT_TRUE(Wait("BattlePause", false));
    EXPECT_FALSE(session.IsPaused());

    Press("BattleMenu", "Pause");
    ASSERT_TRUE(Wait("BattlePause"));
    Frames(60);
    Press("BattlePause", "Leave");
    ASSERT_TRUE(Wait("BattleResult"));
    Frames(60);
    Press("BattleResult", "Home");
    ASSERT_TRUE(Wait("MenuForm"));
    EXPECT_EQ(Time::scale(), 1);
}

} // namespace Korvastel::KX::Battle
