#include "engine/app/process_state.h"
#include "framework/content/database/db_list.h"
#include "game/run/perks/perk_pool.h"
#include "tests/support/content.h"
#include <gtest/gtest.h>

namespace Korvastel::KX::Battle::Perks {

namespace {

struct Perks {
    Perks() {
        for (const char* name : {"A", "B", "C"}) Korvastel::Test::AddItem(name, R"({"class":"MixedPerkInfo"})");
    }
};

class PerkPoolTest : private Perks, public testing::Test {
protected:
    ~PerkPoolTest() override { ResetProcessState(); }
    IPerkInfo& A = Item("A");
    IPerkInfo& B = Item("B");
    IPerkInfo& C = Item("C");
    std::shared_ptr<PerkList> list = Make<PerkList>();
private:
    static IPerkInfo& Item(const char* name) { return *DB::DBList::GetItem<IPerkInfo>(name, true); }
};

} // namespace

TEST_F(PerkPoolTest, EachCopyThatIsOutMakesAPerkRarerInEveryPool) {
    PerkPool first(list, 7), second(list, 7);
    first.AddPerk(A, 10, 10);
    second.AddPerk(A, 10, 10);
    second.AddPerk(B, 5, 0);
    EXPECT_EQ(second.GetPerksLeft(), 2);
    EXPECT_EQ(first.PopPerk(), &A);
    EXPECT_EQ(first.PopPerk(), nullptr);
    EXPECT_EQ(second.GetPerksLeft(), 1);
    for (int i = 0; i < 20; ++i) EXPECT_EQ(second.PopPerk(), &B);
    first.ReturnPerk(A);
    EXPECT_TRUE(first.HasMore());
}

TEST_F(PerkPoolTest, TheSameSeedGivesTheSameDraws) {
    auto draw = [&] {
        PerkPool pool(Make<PerkList>(), 42);
        for (auto* perk : {&A, &B, &C}) pool.AddPerk(*perk, 10, 1);
        std::vector<IPerkInfo*> drawn;
        for (int i = 0; i < 12; ++i) drawn.push_back(pool.PopPerk());
        return drawn;
    };
    auto drawn = draw();
    EXPECT_EQ(drawn, draw());
    for (auto* perk : {&A, &B, &C}) EXPECT_TRUE(std::ranges::count(drawn, perk));
}

TEST_F(PerkPoolTest, AFilterHidesPerksFromOneDrawOnly) {
    PerkPool pool(list, 1);
    pool.AddPerk(A, 1, 0);
    EXPECT_EQ(pool.PopPerk([](const IPerkInfo&) { return false; }), nullptr);
    EXPECT_EQ(pool.GetPerksLeft(), 1);
    EXPECT_EQ(pool.PopPerk(), &A);
}

TEST_F(PerkPoolTest, AnOfferGoesBackButForOneCopyOfWhatWasPicked) {
    PerkPool pool(list, 1);
    for (auto* perk : {&A, &B, &A}) list->Take(*perk);
    PerkPoolUtils::ReturnPerks(pool, {&A, &B, &A}, &A);
    EXPECT_EQ(list->GetPerkCounter(A), 1);
    EXPECT_EQ(list->GetPerkCounter(B), 0);
}

} // namespace Korvastel::KX::Battle::Perks
