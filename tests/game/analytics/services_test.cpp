#include "engine/device/platform_services.h"
#include "framework/core/debugging/simulator_request_queue.h"
#include "game/analytics/services/attribution_analytics.h"
#include "game/app/logging/debug_utils.h"
#include "game/app/server/identifier_controller.h"
#include "game/collection/inventory/item_rewards.h"
#include "game/economy/ads/ads_bridge.h"
#include "game/rewards/generator/currency_reward.h"
#include "game/standins/stand_ins.h"
#include "game/standins/told_services.h"
#include "tests/game/play/played_game.h"
#include <fstream>

namespace Korvastel::KX::Analytics {

using Korvastel::Test::Frames;
using Korvastel::Test::FramesUntil;
using Transactions::AppTransaction;

// The whole game with services that write down what they are told.
class ToldServices : public Korvastel::Test::PlayedGame {
protected:
    void Restart(bool needKeys) {
        Close();
        StandIns::Provide();
        PlatformServices::current().needKeys = needKeys;
        Open();
    }
    // What they were told since the last question, without its time.
    std::string Told() {
        std::ifstream file(DataFolder::PathOf(StandIns::ToldFile));
        file.seekg(_read);
        std::string told;
        for (std::string line; std::getline(file, line);) {
            _read += static_cast<std::streamoff>(line.size() + 1);
            told += line.substr(20) + '\n';
        }
        return told;
    }
    template<class T> static T* Item(const char* name) { return DB::DBList::GetItem<T>(name, true); }
    static void Give(const std::shared_ptr<Rewards::IRewardItem>& item) {
        Rewards::RewardController::ClaimRewards({item}, *AppTransaction::Create("Gift", "Morning"));
    }
    static void Give(const char* currency, int32_t amount) {
        Give(Make<Rewards::CurrencyRewardItem>(Item<Economy::CurrencyInfo>(currency), amount));
    }
    static void Spend(const std::shared_ptr<Economy::IPrice>& price) {
        AppComponentRegistry::Get<Economy::IPriceController>()->Spend(price.get(), *AppTransaction::Create("Shop", "Pack"), {});
    }
private:
    std::streamoff _read = 0;
};

TEST_F(ToldServices, HearNothingBeforeThePlayerHasAgreedNorWithoutAKey) {
    Restart(false);
    ASSERT_TRUE(Wait("AgreementForm"));
    Give("Embers", 5);
    Frame::AppPause(true);
    Frame::AppPause(false);
    EXPECT_EQ(Told(), "");
    Press("AgreementForm", "Accept");
    ASSERT_TRUE(Wait("MenuForm"));
    std::string told = Told();
    for (auto* service : {"attribution begins", "product analytics begin", "social begins", "live operations begin"})
        EXPECT_NE(told.find(service), std::string::npos) << told;

    Restart(true);
    ASSERT_TRUE(Wait("MenuForm"));
    Told();
    Give("ChestKeys", 5);
    Give("Embers", 5);
    EXPECT_EQ(Told(), "");
}

TEST_F(ToldServices, HearHowFarThePlayerGets) {
    Restart(false);
    EnterMenuAsNewPlayer();
    auto give = [&](const char* weapon) {
        auto reward = Make<Rewards::WeaponRewardItem>();
        reward->item = Inventory::CreateItem<Weapons::CharacterWeapon>(Item<Characters::CharacterPartInfo>(weapon),
                                                                       Item<Inventory::RarityInfo>("Plain"));
        Give(reward);
    };
    auto endRoom = [](const char* stage, CampaignBattleProgressHandler::RoomState state) {
        for (auto* handler : AppComponentRegistry::GetAll<CampaignBattleProgressHandler::ICampaignRoomStateHandler>())
            handler->HandleRoomState(stage, 2, "Shore", state);
    };
    using enum CampaignBattleProgressHandler::RoomState;
    auto& films = *AppComponentRegistry::Get<Ads::AdsWatchHistory>();
    auto watch = [&](int count) {
        for (int i = 0; i < count; ++i) {
            films.AddWatch("kx_ads_oil");
            for (auto* handler : AppComponentRegistry::GetAll<Economy::IPriceSpendHandler>())
                handler->HandleSpend(*Make<Economy::AdsPrice>("kx_ads_oil"), *AppTransaction::Create());
        }
    };
    struct {
        std::function<void()> act;
        const char* told;
    } cases[] = {
        {[&] { Give("ChestKeys", 7); }, "attribution event: Get 1 Chest keys\nattribution event: Get 5 Chest keys\n"},
        {[&] { Give("ChestKeys", 2); }, ""},
        {[&] { Give("ChestKeys", 1); }, "attribution event: Get 10 Chest keys\n"},
        {[&] { Give("Embers", 5); }, "product resource: +5 Embers Gift Morning\n"},
        {[&] { Give("Sketches", 5); }, ""}, // not among the resources
        {[&] { Spend(Make<Economy::CurrencyPrice>(Item<Economy::CurrencyInfo>("Embers"), 3)); }, "product resource: -3 Embers Shop Pack\n"},
        {[&] { give("Moonbeam"); }, "attribution event: Get first LongLight\n"},
        {[&] { give("Moonbeam"); }, ""},
        {[&] { give("Lantern"); }, ""}, // he began with one
        {[&] { watch(9); }, ""},
        {[&] { watch(2); }, "attribution event: Watched 10 rewarded videos\n"},
        {[&] { endRoom("Lilies", Completed); },
         "attribution event: Complete Lilies Room_002\nproduct progression: complete Lilies Shore\n"
         "product progression: complete Lilies_Index Room_002\nproduct design: UX:Campaign_Room:Completed:Lilies:Shore\n"
         "product design: UX:Campaign_Index:Completed:Lilies:Room_002\n"},
        {[&] { endRoom("Reeds", Failed); },
         "product progression: fail Reeds Shore\nproduct progression: fail Reeds_Index Room_002\n"
         "product design: UX:Campaign_Room:Failed:Reeds:Shore\nproduct design: UX:Campaign_Index:Failed:Reeds:Room_002\n"},
    };
    Told();
    for (auto& [act, told] : cases) {
        act();
        EXPECT_EQ(Told(), told);
    }
    endRoom("Reeds", Completed); // beyond the first two stages
    EXPECT_EQ(Told().find("attribution"), std::string::npos);
}

TEST_F(ToldServices, HearOfPurchasesAndTheLogKeepsTheirSecrets) {
    Restart(false);
    EnterMenuAsNewPlayer();
    Log::Capture log;
    DebugUtils::minLevel = DebugLevel::Debug;
    Log::SetLowestLevel(Log::Level::Info);
    auto& store = *AppComponentRegistry::Get<Store::IStoreBridge>();
    ASSERT_TRUE(FramesUntil([&] { return store.isReady(); }));
    auto buy = [&] {
        Told();
        store.Purchase("stars.few");
        EXPECT_TRUE(FramesUntil([] { return Extended::RequestSimulation::SimulatorRequestQueue::shown(); }));
        Korvastel::Test::PressKey('1');
        Background::WaitForWork();
        Frames(5);
        return Told();
    };
    std::string first = buy(), second = buy();
    for (auto* part : {"attribution event: stars.few\n", "attribution purchase: 0.99 USD",
                       "product purchase: HardCurrency stars.few from Shop for 0.99 USD", "live purchase: stars.few for 0.99 USD",
                       "attribution event: First purchase\n"})
        EXPECT_NE(first.find(part), std::string::npos) << part << '\n' << first;
    EXPECT_NE(second.find("attribution event: stars.few\n"), std::string::npos);
    EXPECT_EQ(second.find("First purchase"), std::string::npos);

    Store::PurchaseData nothing;
    for (auto* handler : AppComponentRegistry::GetAll<Store::IPurchaseHandler>()) handler->HandlePurchase(nothing);
    EXPECT_EQ(Told(), "");
    EXPECT_TRUE(log.Contains("No product in purhcase"));
    std::ifstream file(DataFolder::PathOf(StandIns::ToldFile));
    std::string written = log.text() + std::string(std::istreambuf_iterator<char>(file), {});
    for (auto& secret : {std::string("signature"), Server::IdentifierController::registeredId()})
        EXPECT_EQ(written.find(secret), std::string::npos) << secret;
}

// A network that can't be reached at first, and then answers twice.
TEST_F(ToldServices, CountAPlayerOnce) {
    struct Network : Object, virtual IPlatformSocial {
        Callback<> answer;
        bool isReady = false;
        std::vector<std::string> told;
        bool isInitialized() const override { return isReady; }
        void Initialize(const std::string&, const Callback<>& initialized) override { answer = initialized; }
        void ActivateApp() override { told.push_back("active"); }
        void SendEvent(const std::string& name) override { told.push_back(name); }
    };
    auto network = Make<Network>();
    Close();
    PlatformServices::current().social = network;
    PlatformServices::current().needKeys = false;
    Open();
    EnterMenuAsNewPlayer();
    network->answer();
    DarkenPond();
    WinPond();
    network->isReady = true;
    for (int i = 0; i < 2; ++i) network->answer();
    EXPECT_EQ(network->told, (std::vector<std::string>{"Complete Pond", "active"}));
}

} // namespace Korvastel::KX::Analytics
