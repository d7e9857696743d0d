#include "framework/ui/binding_forms/binding/item_model.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/actors/health.h"
#include "game/actors/components/level.h"
#include "game/battle/result/result_counters.h"
#include "game/battle/spawn/battle_spawn.h"
#include "game/battle/spawn/rune.h"
#include "game/economy/currencies/app_settings_info.h"
#include "game/run/bonuses/bonus_generator.h"
#include "game/run/bonuses/select_bonus.h"
#include "game/run/drops/drop_manager.h"
#include "game/run/perks/perk_manager.h"
#include "tests/game/battle/range_battle.h"
#include "tests/game/economy/ads.h"
#include "tests/game/run/prices.h"

namespace Korvastel::KX::Battle {

namespace {

class Pickups : public Korvastel::Test::RangeBattle {
protected:
    static BattleCharacterController& Player() { return *Session().playerController; }
    static int32_t Embers() {
        auto& collected = Session().result->componentStorage.Need<Result::BattleCollectedCurrencyComponent>().collectedCurrencies;
        return collected.empty() ? 0 : collected[0]->amount;
    }
    static SessionBonusSelectorTransfer* Choice() {
        auto* form = Forms::GUIFormManagerUtils::FindFormInstance(*DB::DBList::GetItem<Forms::IGUIFormInfo>("BonusChoice", true));
        auto* model = form ? form->sceneObject().Get<Korvastel::Binding::IItemModel>() : nullptr;
        return model ? FromValue<SessionBonusSelectorTransfer*>(model->item()) : nullptr;
    }
};

} // namespace

TEST_F(Pickups, FlyToThePlayerByThemselves) {
    Start();
    auto& map = DB::DBList::GetItem<DropMap>();
    auto* embers = DB::DBList::GetItem<GUI::AppSettingsInfo>().softCurrencyInfo;
    std::vector<DropItemParams> drops{{0, map.coinsInfo, Make<CurrencyDropItem>(embers, 7)}, {0, map.expInfo, Make<PerkLevelExpDropItem>(3)}};
    auto* enemy = Enemies().GetAliveEnemies()[0];
    AppComponentRegistry::Get<BattleDropManager>()->SpawnDrop(*enemy, drops);
    EXPECT_NE(drops[0].seed, drops[1].seed);
    Korvastel::Test::Frames(20);
    EXPECT_EQ(Embers(), 0);
    Korvastel::Test::Frames(80);
    EXPECT_EQ(Embers(), 7);
    EXPECT_EQ(Player().componentStorage().Need<CharacterLevelComponent>().currentExp(), 3);
}

TEST_F(Pickups, TeachMoreToKeenEars) {
    Start();
    auto& level = Player().componentStorage().Need<CharacterLevelComponent>();
    PerkLevelExpDropItem light(6);
    light.Apply(Player());
    EXPECT_EQ(level.currentExp(), 6);
    AppComponentRegistry::Get<Perks::PerkManager>()->Apply(*DB::DBList::GetItem<Perks::IPerkInfo>("KeenEars", true), Player());
    light.Apply(Player());
    EXPECT_EQ(level.currentExp(), 14);
}

TEST_F(Pickups, ARuneActsOnceForThePlayer) {
    Start();
    auto& health = Player().componentStorage().Need<HealthRuntimeComponent>();
    health.currentHealth = 10;
    auto* heart = DB::DBList::GetItem<RuneInfo>("HeartRune", true);
    Ref rune = BattleSpawn::SpawnRune({heart, Player().transform().position().xy()}, &Room()->sceneObject());
    BattleSpawn::SpawnRune({heart, Enemies().GetAliveEnemies()[0]->transform().position().xy()}, &Room()->sceneObject());
    Korvastel::Test::Frames(5);
    EXPECT_EQ(health.currentHealth, 40);
    EXPECT_FALSE(rune);
}

TEST_F(Pickups, OneBossLeavesAGiftThatRaisesTheLevel) {
    Start();
    DB::DBList::GetItem<IActorModifier>("GiftOfTheBoss", true)->Apply(Player());
    auto& level = Player().componentStorage().Need<CharacterLevelComponent>();
    int32_t before = level.currentLevel();
    auto enemies = Enemies().GetAliveEnemies();
    ASSERT_GT(enemies.size(), 1u);
    for (int i = 0; i < 2; ++i) {
        enemies[i]->category = CharacterCategory::Boss;
        enemies[i]->transform().setPosition(Player().transform().position());
        ActorUtils::Death(*enemies[i]);
    }
    EXPECT_TRUE(WaitUntil([&] { return level.currentLevel() > before; })); // time stands nearly still after a boss
    EXPECT_EQ(level.currentLevel(), before + 1);
}

TEST_F(Pickups, ASessionBonusIsTakenOnceAndOnlyWhenItIsPaid) {
    Start();
    auto cashier = Make<Korvastel::Test::Cashier>();
    auto advertiser = Make<Korvastel::Test::Advertiser>();
    advertiser->revive.id = "kx_ads_battle_session_bonus";
    if (auto* bridge = AppComponentRegistry::Get<Ads::IAdsBridge>()) AppComponentRegistry::RemoveComponent(bridge->object());
    AppComponentRegistry::AddComponent(*advertiser);
    SelectBonusUtils::SelectBonus();
    ASSERT_TRUE(WaitUntil([] { return Choice(); }));
    auto choice = Share(*Choice());
    ASSERT_EQ(choice->slots.size(), 3u);
    EXPECT_EQ(choice->slots[0]->rollItems.size(), 11u);
    EXPECT_EQ(choice->slots[0]->rollItems[0], choice->slots[0]->resultItem);
    choice->Apply(*choice->slots[0]);
    EXPECT_TRUE(Session().IsPaused());
    choice->Purchase();
    choice->Purchase();
    ASSERT_EQ(cashier->spends.size(), 1u);
    cashier->spends[0](Economy::PriceSpendResult::Success);
    choice->Apply(*choice->slots[1]);
    EXPECT_TRUE(choice->isApplied);
    EXPECT_FALSE(Session().IsPaused());
    AppComponentRegistry::RemoveComponent(*advertiser);
}

TEST_F(Pickups, AGiftIsFreeWhileThereAreNoAdvertisements) {
    Start();
    BattleSpawn::SpawnRune({DB::DBList::GetItem<RuneInfo>("GiftRune", true), Player().transform().position().xy()}, &Room()->sceneObject());
    ASSERT_TRUE(WaitUntil([] { return Choice(); }));
    auto choice = Share(*Choice());
    choice->Apply(*choice->slots[0]);
    EXPECT_TRUE(choice->isApplied);
    EXPECT_FALSE(Session().IsPaused());
}

TEST(SessionBonuses, AreDrawnOnceEachAndRounded) {
    class Highest : public Object, public virtual IRandomSource {
    public:
        int32_t GetNextSeed() override { return 100003620; } // the largest fraction that a seed gives
    };
    auto embers = Make<CurrencySessionBonusGeneratorItem>();
    embers->minAmount = 10;
    embers->maxAmount = 50;
    embers->roundAmount = 15;
    BonusGenerator generator;
    generator.items = {embers, Make<PerkSessionBonusGeneratorItem>(), embers};
    BonusGeneratorProcess process{Make<Highest>(), {}};
    generator.Generate(process, 10);
    ASSERT_EQ(process.bonusItems.size(), 2u);
    auto* drawn = Cast<CurrencySessionBonusItem>(process.bonusItems[0].get());
    if (!drawn) drawn = Cast<CurrencySessionBonusItem>(process.bonusItems[1].get());
    ASSERT_TRUE(drawn);
    EXPECT_EQ(drawn->amount, 45);
}

} // namespace Korvastel::KX::Battle
