#include "framework/content/database/db_list.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/components/level.h"
#include "game/run/revive/revive_controller.h"
#include "game/run/revive/revive_request.h"
#include "tests/game/play/played_runs.h"
#include "tests/game/run/prices.h"

namespace Korvastel::KX::Battle {

namespace {

class ReviveQuestion : public testing::Test {
protected:
    ReviveQuestion() {
        request->timeLeft = 5;
        request->callback = [this](bool revived) { answers.push_back(revived); };
        item.id = "Stars";
        item.price = Make<Economy::FreePrice>();
    }
    std::shared_ptr<Korvastel::Test::Cashier> cashier = Make<Korvastel::Test::Cashier>();
    std::shared_ptr<ReviveRequest> request = Make<ReviveRequest>();
    RevivePurchaseItem item;
    std::vector<bool> answers;
};

class PlayedRevive : public Korvastel::Test::PlayedRuns {};

} // namespace

TEST_F(ReviveQuestion, TimeRunsOutButNotWhileThePlayerPays) {
    request->Purchase(item);
    request->UpdateTime(10);
    request->Discard();
    EXPECT_TRUE(answers.empty());
    Log::Capture log;
    request->Purchase(item);
    EXPECT_TRUE(log.Contains("Already busy"));
    cashier->spends[0](Economy::PriceSpendResult::Canceled);
    request->UpdateTime(4.9f);
    EXPECT_TRUE(answers.empty());
    request->UpdateTime(0.2f);
    EXPECT_EQ(answers, std::vector<bool>{false});
}

TEST_F(ReviveQuestion, IsAnsweredOnce) {
    Log::Capture log;
    request->expire.Add([] { throw std::runtime_error("a screen that fails"); });
    request->callback = [this](bool revived) {
        request->Expire();
        answers.push_back(revived);
    };
    request->Purchase(item);
    cashier->spends[0](Economy::PriceSpendResult::Success);
    request->Purchase(item);
    request->Discard();
    EXPECT_EQ(answers, std::vector<bool>{true});
    EXPECT_EQ(cashier->spends.size(), 1u);
}

TEST_F(ReviveQuestion, WhoCantPayIsLedToWhatHeLacks) {
    class Shop : public Object, public virtual IRevivePriceResolver {
    public:
        Callback<> closed;
        void Resolve(const std::shared_ptr<Economy::IPrice>&, const Callback<>& callback) override { closed = callback; }
    };
    auto shop = Make<Shop>();
    request->priceResolver = shop;
    cashier->canAfford = false;
    request->Purchase(item);
    request->UpdateTime(10);
    EXPECT_TRUE(answers.empty());
    shop->closed();
    request->UpdateTime(1);
    EXPECT_EQ(request->timeLeft, 4);
}

TEST_F(PlayedRevive, IsPaidOnceAndTheFightGoesOn) {
    EnterMenu();
    StartStage("Pond");
    ASSERT_TRUE(Korvastel::Test::FramesUntil([] { return AppComponentRegistry::Get<BattleRoom>(); }));
    auto& session = *AppComponentRegistry::Get<BattleSession>();
    int32_t before = Amount("Stars");
    ActorUtils::Death(*session.playerController);
    session.playerController->componentStorage().Need<CharacterLevelComponent>().LevelUp(); // for his last enemy
    ASSERT_TRUE(Wait("ReviveOffer"));
    Korvastel::Test::Frames(60);
    EXPECT_TRUE(session.IsPaused());
    SetAmount("Stars", 0);
    Press("ReviveOffer", "Ways/Price/ListItem_0");
    EXPECT_TRUE(Wait("ShortMessage")); // that says where stars come from
    SetAmount("Stars", before);
    Press("ReviveOffer", "Ways/Price/ListItem_0");
    ASSERT_TRUE(Wait("ReviveOffer", false));
    EXPECT_TRUE(ActorUtils::IsAliveActor(*session.playerController));
    EXPECT_FALSE(session.IsPaused());
    EXPECT_EQ(Amount("Stars"), before - 10);
    ASSERT_TRUE(Wait("PerkChoice")) << "the living choose";
    Korvastel::Test::Frames(60);
    Press("PerkChoice", "ListItem_0");

    ActorUtils::Death(*session.playerController);
    ASSERT_TRUE(Wait("BattleResult")) << "nobody is asked twice";
}

TEST_F(PlayedRevive, TheQuestionWaitsWhileAShopIsOpen) {
    EnterMenu();
    SetAmount("Stars", 0);
    StartStage("Pond");
    ASSERT_TRUE(Korvastel::Test::FramesUntil([] { return AppComponentRegistry::Get<BattleRoom>(); }));
    AppComponentRegistry::Get<BattleReviveController>()->shopFormReference.itemName = "MarketForm";
    ActorUtils::Death(*AppComponentRegistry::Get<BattleSession>()->playerController);
    ASSERT_TRUE(Wait("ReviveOffer"));
    Korvastel::Test::Frames(60);
    Press("ReviveOffer", "Ways/Price/ListItem_0");
    ASSERT_TRUE(Wait("MarketForm"));
    Korvastel::Test::Frames(600);
    Korvastel::Test::PressKey(Key::Back);
    ASSERT_TRUE(Wait("MarketForm", false));
    EXPECT_TRUE(Form("ReviveOffer"));
    SetAmount("Stars", 10);
    Press("ReviveOffer", "Ways/Price/ListItem_0");
    ASSERT_TRUE(Wait("ReviveOffer", false));
    EXPECT_TRUE(ActorUtils::IsAliveActor(*AppComponentRegistry::Get<BattleSession>()->playerController));
}

} // namespace Korvastel::KX::Battle
