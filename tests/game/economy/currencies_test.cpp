#include "tests/game/economy/owner_test.h"

namespace Korvastel::KX::Economy {

namespace {

class Currencies : public OwnerTest {
protected:
    IReplenishableCurrencyComponent& energy = *DBComponentRegistry::Get<IReplenishableCurrencyComponent>(*Item("Energy"));
    void HaveEnergy(int32_t current, double at) {
        auto data = Json::Hash::FromString(R"({"max":5,"replenishRate":60})");
        data->Set("current", current);
        JsonValuesUtils::Set(data, "lastReplenishAt", start + TimeSpan::FromSeconds(at));
        Cast<Storage::IStorageObserver>(energy.object())->Reload(data);
    }
};

} // namespace

TEST_F(Currencies, ComeBackByTheClock) {
    EXPECT_EQ(energy.currentValue(), 5); // a new player's are full
    const struct { int32_t had; double at; int32_t has, change, after; double nextTick, full; } cases[] = {
        {2, -150, 4, 0, 4, 30, 30},
        {5, -1000.5, 5, -1, 4, 19.5, 19.5}, // the unit that was on its way goes on
        {4, -10, 4, 10, 14, 0, 0},          // gifts lift it over the maximum
        {0, -59, 0, 0, 0, 1, 241},
        {3, 30, 2, 0, 2, 30, 150},          // the clock was set back
        {3, 1e8, 5, -1, 4, 40, 40},         // by years
    };
    for (auto& c : cases) {
        SetTime(0);
        HaveEnergy(c.had, c.at);
        EXPECT_EQ(energy.currentValue(), c.has);
        energy.Change(c.change);
        EXPECT_EQ(energy.currentValue(), c.after);
        if (c.after >= 5) continue;
        EXPECT_NEAR((energy.nextTickAt() - start).totalSeconds(), c.nextTick, 0.5);
        EXPECT_NEAR((energy.fullAt() - start).totalSeconds(), c.full, 0.5);
    }
}

TEST_F(Currencies, TellOfEachUnitThatComes) {
    HaveEnergy(3, 0);
    int changes = 0;
    energy.changed().Add([&] { ++changes; });
    energy.changed().Add([] { throw std::runtime_error("no screen"); });
    Log::Capture log;
    const struct { double time; int changes; } steps[] = {{59, 0}, {60.5, 1}, {100, 1}, {121, 2}, {500, 2}};
    for (auto& step : steps) {
        SetTime(step.time);
        Frames(3);
        EXPECT_EQ(changes, step.changes) << step.time;
    }
}

TEST_F(Currencies, AreSavedAndCounted) {
    auto transaction = AppTransaction::Create();
    CurrencyUtils::Earn(Item("Coins"), 12, *transaction);
    EXPECT_TRUE(CurrencyUtils::Spend(Item("Coins"), 30, *transaction));
    EXPECT_FALSE(CurrencyUtils::Spend(Item("Coins"), 83, *transaction));
    Save(*transaction);
    Login();
    EXPECT_EQ(Amount("Coins"), 82);
    auto* history = AppComponentRegistry::Get<CurrencyStatsHistory>();
    EXPECT_EQ(history->GetEarnedAmount("Coins"), 12);
    EXPECT_EQ(history->GetSpendAmount("Coins"), 30);
    CurrencyUtils::Earn(Item("Coins"), std::numeric_limits<int32_t>::max(), *AppTransaction::Create());
    EXPECT_EQ(Amount("Coins"), std::numeric_limits<int32_t>::max());
    Cast<Storage::IStorageObserver>(DBComponentRegistry::Get<ICurrencyComponent>(*Item("Coins"))->object())
        ->Reload(Json::Hash::FromString(R"({"current":-5})")); // of a damaged file
    EXPECT_EQ(Amount("Coins"), 0);
    currencies->Reload(Json::Hash::FromString(R"({"statsHistory":[7,{"id":"Coins","spendAmount":8}]})"));
    EXPECT_EQ(history->GetSpendAmount("Coins"), 8);
}

TEST_F(Currencies, ComeBackWhenWhatTheyPaidForDoesNotHappen) {
    DBComponentRegistry::Get<ICurrencyComponent>(*Item("Coins"))->changed().Add([] { throw std::runtime_error("no screen"); });
    Log::Capture log;
    auto transaction = AppTransaction::Create();
    EXPECT_TRUE(CurrencyUtils::Spend(Item("Coins"), 30, *transaction));
    auto reward = AppTransaction::Create();
    CurrencyUtils::Earn(Item("Coins"), 5, *reward);
    energy.Change(-2);
    Save(*reward); // with what has been spent
    EXPECT_EQ(Amount("Coins"), 75);
    transaction = nullptr;
    EXPECT_EQ(Amount("Coins"), 105);
    EXPECT_EQ(AppComponentRegistry::Get<CurrencyStatsHistory>()->GetSpendAmount("Coins"), 0);
    Background::WaitForWork();
    energy.Change(-1);
    Login();
    EXPECT_EQ(Amount("Coins"), 105);
    EXPECT_EQ(energy.currentValue(), 3);
    transaction = AppTransaction::Create();
    CurrencyUtils::Spend(Item("Coins"), 30, *transaction);
    Login(); // these data never paid
    transaction = nullptr;
    EXPECT_EQ(Amount("Coins"), 105);
}

} // namespace Korvastel::KX::Economy
