#include "tests/game/play/played_game.h"
#include "game/basics/events/battle_event_controller.h"
#include "game/battle/result/result_counters.h"
#include "game/battle/session/battle_room.h"
#include "game/battle/session/room_exit.h"
#include "game/campaign/harvesting/harvesting_controller.h"
#include "game/campaign/stages/campaign_controller.h"
#include "game/collection/inventory/inventory_controller.h"
#include "game/collection/masteries/mastery_controller.h"
#include "game/progression/tutorial/tutorial_highlight.h"

namespace Korvastel::Test {

using AppComponents::AppComponentRegistry;

void PlayedGame::DarkenPond() {
    AppComponentRegistry::Get<KX::Campaign::CampaignController>()->Reload(
        Json::Hash::FromString(R"({"stages":[{"id":"Pond"},{"id":"Lilies","currentLevel":1}]})"));
}

void PlayedGame::GiveProgress() {
    SetAmount("Embers", 12'480);
    SetAmount("Stars", 320);
    SetAmount("Sketches", 30);
    auto& inventory = *AppComponentRegistry::Get<KX::Inventory::InventoryController>();
    int index = 0;
    for (const char* rarity : {"Plain", "Plain", "Plain", "Fine", "Rare", "Precious", "Starborn"})
        for (const char* thing : {"AcornHat", "NightCloak", "MoonRing", "Bell", "MushroomHat"})
            if (++index % 4)
                inventory.AddItem(KX::Inventory::CreateItem<KX::Inventory::VirtualInventoryItem>(
                    DB::DBList::GetItem<KX::Inventory::VirtualInventoryItemInfo>(thing, true),
                    DB::DBList::GetItem<KX::Inventory::RarityInfo>(rarity, true)));
    for (size_t slot : {1, 2, 4}) inventory.EquipItem(*inventory.slots()[slot], inventory.slots()[slot]->items().front());
    auto& masteries = *AppComponentRegistry::Get<KX::Masteries::MasteryController>();
    for (size_t i = 0; i < 7; ++i) masteries.AddMasteryBlueprints(*masteries.masteries()[i], static_cast<int32_t>(3 * i + 1));
    AppComponentRegistry::Get<KX::Campaign::CampaignController>()->Reload(Json::Hash::FromString(
        R"({"stages":[{"id":"Pond","currentLevel":3},{"id":"Lilies","currentLevel":4},{"id":"Reeds","currentLevel":5},
            {"id":"Nest","currentLevel":6},{"id":"Hollow","currentLevel":6},{"id":"Caps","currentLevel":3}]})"));
    AppComponentRegistry::Get<KX::Harvesting::HarvestingRewardController>()->Reload(
        Json::Hash::FromString(R"({"startedAt":"2020-01-01T00:00:00.0000000Z","startedLevel":1})"));
}

void PlayedGame::FinishFirstBattles() {
    auto transaction = KX::Transactions::AppTransaction::Create("TutorialComplete", "", true);
    for (auto* handler : AppComponentRegistry::GetAll<KX::Tutorial::ITutorialBattleCompleteHandler>()) handler->HandleTutorialComplete(*transaction);
    transaction->Complete();
}

std::optional<Vector2> PlayedGame::LitPoint() {
    auto& helper = *AppComponentRegistry::Get<KX::Tutorial::Menu::TutorialUIHelper>();
    if (!helper.hasActiveButton()) return {};
    return helper.clickEffect->ToWorld(helper.clickEffect->rect().center()).xy();
}

void PlayedGame::WinPond(int32_t embers) {
    using namespace KX::Battle;
    auto room = [] { return AppComponentRegistry::Get<BattleRoom>(); };
    AppComponentRegistry::Get<KX::Campaign::CampaignController>()->StartStageBattle("Pond");
    ASSERT_TRUE(FramesUntil([&] { return room() && room()->result->started; }));
    auto& session = *AppComponentRegistry::Get<BattleSession>();
    session.result->componentStorage.Need<Result::BattleCollectedCurrencyComponent>().AddCurrency(
        DB::DBList::GetItem<KX::Economy::CurrencyInfo>("Embers", true), embers);
    for (bool isLast = false; !isLast;) {
        int32_t index = room()->roomIndex;
        isLast = session.isLastLevel();
        BattleEventController::Queue(Make<RoomExitBattleEvent>());
        ASSERT_TRUE(FramesUntil([&] { return Form("BattleResult") || (room() && room()->roomIndex > index && room()->result->started); }));
    }
    Frames(60);
}

} // namespace Korvastel::Test
