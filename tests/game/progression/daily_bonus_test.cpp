#include "game/progression/daily_bonus/daily_login_bonus.h"
#include "tests/game/economy/owner_test.h"

namespace Korvastel::KX::DailyBonus {

using Test::Frames;
using Transactions::AppTransaction;

class DailyBonusTest : public Economy::OwnerTest {
protected:
    static constexpr double day = 86400;
    DailyBonusTest() {
        AddObserver("Days", "Korvastel.KX.DailyBonus.DailyLoginBonusController", "lanterns", 5);
        DB::DBList::Clear();
        storage->setEnabled(false);
        storage->setEnabled(true); // with the new observer
        balance->Reload(Json::Hash::FromString(R"({"days":[{"day":1,"rewardId":"Cloth"},{"day":2,"rewardId":"MuchCloth"}]})"));
        AppComponentRegistry::AddComponent(*balance);
        controller = &SceneObject::Create("days").Add<DailyLoginBonusController>();
        days = AppComponentRegistry::Get<DailyLoginBonusRewardController>();
    }
    ~DailyBonusTest() override {
        controller->sceneObject().Destroy();
        Frames(1);
        AppComponentRegistry::RemoveComponent(*balance);
    }
    void Restart() {
        Background::WaitForWork();
        Frames(2);
        Login();
        auto transaction = AppTransaction::Create("AppStart", "", true);
        controller->HandleLoginTransaction(*transaction);
        Save(*transaction);
    }
    std::shared_ptr<DailyLoginBonusBalanceContainer> balance = Make<DailyLoginBonusBalanceContainer>();
    DailyLoginBonusController* controller;
    DailyLoginBonusRewardController* days;
};

TEST_F(DailyBonusTest, GivesOneADayAndWaitsForWhoIsAway) {
    EXPECT_TRUE(days->Claim());
    EXPECT_FALSE(days->Claim());
    Frames(10);
    EXPECT_EQ(Amount("Coins"), 110);
    EXPECT_TRUE(days->days()[0]->claimed && days->days()[1]->canClaim);
    bool isTold = false; // the screen, once the next day has come
    days->changed().Add([&] { isTold = true; });
    SetTime(day - 1);
    Frames(2);
    EXPECT_FALSE(isTold || days->Claim());
    SetTime(7 * day);
    Frames(2);
    EXPECT_TRUE(isTold);
    Restart();
    EXPECT_TRUE(days->Claim());
    EXPECT_FALSE(days->hasMoreDays());
    SetTime(30 * day);
    EXPECT_FALSE(days->Claim());
    Frames(10);
    EXPECT_EQ(Amount("Coins"), 140);
}

TEST_F(DailyBonusTest, AClockThatRanAheadCostsADayAtMost) {
    SetTime(100 * day);
    EXPECT_TRUE(days->Claim());
    SetTime(0);
    EXPECT_FALSE(days->Claim());
    Restart();
    SetTime(day + 60);
    Restart();
    EXPECT_TRUE(days->Claim());
}

} // namespace Korvastel::KX::DailyBonus
