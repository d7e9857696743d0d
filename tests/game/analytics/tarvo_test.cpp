#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "framework/core/debugging/simulator_request_queue.h"
#include "framework/core/json/json_values_utils.h"
#include "game/analytics/tarvo/tarvo.h"
#include "game/app/server/identifier_controller.h"
#include "game/app/transactions/transaction_components.h"
#include "game/characters/setup/weapon.h"
#include "game/collection/crafting/blueprint_rewards.h"
#include "game/collection/inventory/item_rewards.h"
#include "game/collection/masteries/mastery_rewards.h"
#include "game/economy/prices/shop_item.h"
#include "game/economy/store/store_bridge.h"
#include "game/progression/season/season_pass.h"
#include "game/range/test_commands.h"
#include "game/rewards/crates/crate_reward.h"
#include "game/rewards/generator/product_reward.h"
#include "game/standins/stand_ins.h"
#include "tests/game/play/played_runs.h"

namespace Korvastel::Test {

using AppComponents::AppComponentRegistry;
using Json::JsonValuesUtils;
using KX::Transactions::AppTransaction;
using KX::Transactions::AppTransactionUtils;

// What the game's server learns of a player.
class Reports : public PlayedRuns {
protected:
    Reports() {
        Close();
        serverUrl = server.url();
        KX::StandIns::Provide();
        Open();
    }
    // "BattleStart Pond"
    std::vector<std::string> Events() {
        std::vector<std::string> events;
        for (auto& report : server.Requests("tarvo")) {
            events.push_back(JsonValuesUtils::GetString(report, "event"));
            for (std::string tag : JsonValuesUtils::GetEnumerable<std::string>(report, "tags")) events.back() += ' ' + tag;
        }
        return events;
    }
    // Of the last event with this name.
    std::string Resources(const std::string& event) {
        std::string resources;
        for (auto& report : server.Requests("tarvo"))
            if (JsonValuesUtils::GetString(report, "event") == event) resources = ToText(JsonValuesUtils::GetChild(report, "resources"));
        return resources;
    }
    bool Arrives(const std::string& event) {
        return FramesUntil([&] { return !Resources(event).empty(); });
    }
    GameServer server;
};

TEST_F(Reports, TellAnEveningWholeAndOnce) {
    server.Tell(R"({"on":"tarvo","seconds":5})");
    ASSERT_TRUE(Wait("AgreementForm"));
    AppTransaction::Create("TooEarly")->Complete();
    EnterMenuAsNewPlayer();
    Press("MenuForm", "Market");
    ASSERT_TRUE(Wait("MarketForm"));
    Frames(60);
    AppComponentRegistry::Get<KX::Shop::IShop>()->Purchase(KX::Shop::ShopUtils::FindShopItem("FewEmbers"), {});
    ASSERT_TRUE(Wait("RewardForm"));
    Frames(60);
    Press("RewardForm", "Take");
    ASSERT_TRUE(Wait("RewardForm", false));

    server.Tell(R"({"on":"tarvo","breaks":true})");
    StartStage("Pond");
    ASSERT_TRUE(FramesUntil([] { return AppComponentRegistry::Get<KX::Battle::BattleRoom>() != nullptr; }));
    Frames(100);
    KX::Battle::Test::BattleTestCommands::PlayerLevelUp();
    ASSERT_TRUE(Wait("PerkChoice"));
    Frames(60);
    TakePerk();
    Frames(60);
    server.Tell(R"({"on":"tarvo","status":503})");
    KX::Battle::Test::BattleTestCommands::PlayerDeath();
    ASSERT_TRUE(Wait("ReviveOffer"));
    Frames(60);
    Press("ReviveOffer", "No");
    ASSERT_TRUE(Wait("BattleResult"));
    std::vector<std::string> evening{"AppStart", "ButtonClick UI Button Market", "Shop FewEmbers", "Shop FewEmbers",
                                           "RoomStart Pond RoomIndex000", "BattleStart Pond", "BattleLevelUp", "PerkSelection",
                                           "RoomFail Pond RoomIndex000", "ButtonClick UI Button ReviveRefused", "BattleResult Pond"};
    EXPECT_TRUE(FramesUntil([&] { return Events().size() >= evening.size(); }));
    Frames(60);
    auto events = Events();
    std::ranges::sort(events); // each travels by itself, so that one may overtake another
    std::ranges::sort(evening);
    EXPECT_EQ(events, evening);
    EXPECT_EQ(Resources("AppStart"), R"({"SessionCount":1})");
    EXPECT_EQ(Resources("BattleStart"), R"({"Free":-1,"Pond_Start":1})");
    EXPECT_EQ(Resources("BattleLevelUp"), R"({"BattleLevel":1})");
    EXPECT_TRUE(Resources("BattleResult").find(R"("Pond_Fail":-1,"ProfileExp":20)") != std::string::npos) << Resources("BattleResult");
    auto reports = server.Requests("tarvo");
    auto bought = std::ranges::find_if(reports, [](auto& one) { return ToText(JsonValuesUtils::GetChild(one, "resources")).find("Stars") != std::string::npos; });
    ASSERT_NE(bought, reports.end());
    auto report = *bought;
    EXPECT_EQ(ToText(JsonValuesUtils::GetChild(report, "resources")), R"({"Stars":-20,"Embers":250,"CurrencyShopItem":1,"FewEmbers":1})");
    for (const char* key : {"event", "resources", "tags", "createdAt", "soft"}) report->Remove(key);
    EXPECT_EQ(report->ToString(), Format(R"({{"id":"{0}","platform":"{1}","version":"{2}","app":"kx","sessionCount":1,"revenue":0,"level":1,)"
                                         R"("progress":1,"hard":0,"characterAttack":10,"characterHealth":108}})",
                                         KX::Server::IdentifierController::registeredId(), Device::platform(), Device::version()));
}

TEST_F(Reports, CountEachPriceAndRewardByItsName) {
    using namespace KX::Economy;
    using namespace KX::Rewards;
    EnterMenuAsNewPlayer();
    auto* embers = DB::DBList::GetItem<CurrencyInfo>("Embers", true);
    auto* fine = DB::DBList::GetItem<KX::Inventory::RarityInfo>("Fine", true);
    auto key = Make<KeyPrice>();
    key->currencyInfo = embers;
    key->amount = 2;
    auto product = Make<IapPrice>();
    product->productId = "stars.few";
    auto mastery = Make<MasteryRewardItem>();
    mastery->masteryInfo = DB::DBList::GetItem<KX::Masteries::MasteryInfo>("StrongRoots", true);
    mastery->amount = 3;
    auto hero = Make<CharacterUnlockRewardItem>();
    hero->characterId = "Pip";
    auto sold = Make<ProductRewardItem>();
    sold->productId = "pack.dark";
    auto thing = Make<VirtualItemRewardItem>();
    thing->item = KX::Inventory::CreateItem<KX::Inventory::VirtualInventoryItem>(
        DB::DBList::GetItem<KX::Inventory::VirtualInventoryItemInfo>("AcornHat", true), fine);
    auto crates = Make<CrateRewardItem>();
    crates->amount = 5;
    struct Case {
        std::shared_ptr<IPrice> price;
        std::shared_ptr<IRewardItem> reward;
        const char* resources;
    };
    const Case cases[] = {
        {Make<CurrencyPrice>(embers, 50), Make<CurrencyRewardItem>(embers, 70), R"({"Embers":20})"},
        {key, Make<WeaponBlueprintRewardItem>(DB::DBList::GetItem<CurrencyInfo>("Sketches", true), 4), R"({"Embers":-2,"Sketches":4})"},
        {Make<FreePrice>(), mastery, R"({"Free":-1,"StrongRoots":3})"},
        {product, hero, R"({"stars.few":-1,"USD":-0.99,"Pip":1,"Pip_Unlock":1})"},
        {Make<AdsPrice>("any"), sold, R"({"Ads":-1,"pack.dark":1})"},
        {nullptr, thing, R"({"HatSlot_Fine_Item":1,"Fine_Item":1})"},
        {nullptr, crates, R"({"Crate":5})"},
        {nullptr, Make<BattlePassRewardItem>(), R"({"BattlePass_Season001":1})"},
    };
    for (size_t i = 0; i < std::size(cases); ++i) {
        std::string name = "Case" + std::to_string(i);
        auto transaction = AppTransaction::Create(name);
        if (cases[i].price) AppTransactionUtils::AddPriceSource(*transaction, cases[i].price->object().Share());
        AppTransactionUtils::AddRewardSource(*transaction, RewardItems{cases[i].reward});
        transaction->Complete();
        ASSERT_TRUE(Arrives(name));
        EXPECT_EQ(Resources(name), cases[i].resources);
    }
}

TEST_F(Reports, FollowTheLessons) {
    EnterMenuAsNewPlayer();
    FinishFirstBattles();
    ASSERT_TRUE(Wait("RewardForm"));
    Frames(60);
    Press("RewardForm", "Take");
    ASSERT_TRUE(Arrives("FinishTutorialStep"));
    EXPECT_EQ(Resources("FinishTutorialStep"), R"({"TutorialStep":1})");
    EXPECT_TRUE(std::ranges::count(Events(), "StartTutorialStep Tutorial FirstFind FirstFind_Step_0"));
}

TEST_F(Reports, TellOfAPurchaseWhatNoLogSays) {
    Log::Capture log;
    Close();
    KX::StandIns::Provide();
    OpenContent();
    auto& settings = *Korvastel::Resources::Load<KX::Analytics::Tarvo::TarvoSettings>("TarvoSettings");
    settings.url = server.url();
    settings.debugMode = true;
    ASSERT_TRUE(KX::Analytics::Tarvo::Tarvo::Initialize()); // before the game does it
    Open();
    EnterMenuAsNewPlayer();
    AppComponentRegistry::Get<KX::Store::IStoreBridge>()->Purchase("stars.few");
    ASSERT_TRUE(FramesUntil([] { return Extended::RequestSimulation::SimulatorRequestQueue::shown(); }));
    PressKey('1');
    ASSERT_TRUE(FramesUntil([&] { return !server.Requests("tarvo_purchase").empty(); }));
    ASSERT_TRUE(Arrives("Shop"));
    Frames(30);
    ASSERT_EQ(server.Requests("tarvo_purchase").size(), 1u);
    auto purchase = server.Requests("tarvo_purchase")[0];
    EXPECT_EQ(JsonValuesUtils::GetString(purchase, "event"), "purchase");
    EXPECT_EQ(JsonValuesUtils::GetString(purchase, "sku"), "stars.few");
    EXPECT_EQ(purchase->ToString().find("tags"), std::string::npos);
    EXPECT_GT(JsonValuesUtils::GetSingle(purchase, "price"), 0);
    EXPECT_TRUE(log.Contains("tarvo_purchase\n{\"event\":\"purchase\",\"sku\":\"stars.few\""));
    EXPECT_TRUE(log.Contains("Request 0 succeed\n{}"));
    for (const char* secret : {"id", "transactionID", "receipt"}) {
        ASSERT_NE(JsonValuesUtils::GetString(purchase, secret), "") << secret;
        EXPECT_FALSE(log.Contains(JsonValuesUtils::GetString(purchase, secret))) << secret;
    }
    EXPECT_FALSE(log.Contains("signature")); // a part of the receipt
}

} // namespace Korvastel::Test
