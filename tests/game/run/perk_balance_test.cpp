#include "engine/value/json.h"
#include "game/run/perks/perk_balance.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::KX::Battle::Perks {

TEST(PerkBalances, KeepWhatIsKnownAndTellTheRest) {
    Korvastel::Test::AddItem("Known", R"({"class":"MixedPerkInfo"})");
    auto& balance = SceneObject::Create("Balance").Add<PerkBalanceController>();
    Log::Capture log;
    Value data;
    ASSERT_TRUE(Json::Read(R"({"perks":[{"perkInfo":"Known","basedOnLuck":true}],
        "pools":[{"id":"A","elements":[{"perkInfo":"Gone","weight":3},{"perkInfo":"Known","weight":2,"penalty":1}]},{"id":"B"}]})", data));
    balance.Reload(*data.If<HashPtr>());
    EXPECT_TRUE(log.Contains("Unknown perk\n")) << log.text();
    EXPECT_TRUE(log.Contains("Gone")) << log.text();
    EXPECT_EQ(balance.GetPools(), (std::vector<std::string>{"A", "B"}));
    auto& elements = balance.GetPoolElements("A");
    ASSERT_EQ(elements.size(), 1u);
    EXPECT_EQ(elements[0].weight, 2);
    EXPECT_TRUE(balance.IsBasedOnLuck(*elements[0].perkInfo));
    EXPECT_TRUE(balance.GetPoolElements("C").empty());
    ResetProcessState();
}

} // namespace Korvastel::KX::Battle::Perks
