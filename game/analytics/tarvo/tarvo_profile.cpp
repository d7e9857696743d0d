#include "engine/device/device.h"
#include "game/analytics/tarvo/tarvo_event.h"
#include "game/app/server/identifier_controller.h"
#include "game/app/statistics/app_statistics.h"
#include "game/app/storage/db_component_registry.h"
#include "game/campaign/stages/campaign_controller.h"
#include "game/characters/stats/stat_utils.h"
#include "game/collection/inventory/inventory_controller.h"
#include "game/economy/currencies/app_settings_info.h"
#include "game/economy/currencies/currency_controller.h"
#include "game/economy/store/store_purchase_history.h"
#include "game/profile/level/profile_level.h"

namespace Korvastel::KX::Analytics::Tarvo {

using Json::Hash;

static void AddAppInfo(Hash& profile) {
    profile.Set("id", Server::IdentifierController::registeredId());
    profile.Set("platform", Device::platform());
    profile.Set("version", Device::version());
    profile.Set("app", "kx");
}

static void AddHistory(Hash& profile) {
    if (auto* statistics = AppComponentRegistry::Get<Statistics::ProfileStatistics>()) {
        profile.Set("createdAt", statistics->createdAt());
        profile.Set("sessionCount", statistics->sessionCount());
    }
    if (auto* purchases = AppComponentRegistry::Get<Store::StorePurchaseHistory>()) {
        profile.Set("revenue", purchases->CalculateRevenue());
        if (purchases->hasPurchases()) profile.Set("purchaseAt", purchases->lastPurchaseAt().ToUtc());
    }
}

static void AddProgress(Hash& profile) {
    if (auto* level = AppComponentRegistry::Get<ProfileLevel::ProfileLevelController>()) profile.Set("level", level->GetCurrentLevel());
    if (auto* campaign = AppComponentRegistry::Get<Campaign::CampaignController>())
        profile.Set("progress", std::ranges::count_if(campaign->stages(), [](auto& stage) { return stage->isCompleted(); }));
    auto& settings = DB::DBList::GetItem<GUI::AppSettingsInfo>();
    profile.Set("hard", Economy::CurrencyUtils::GetAmount(settings.hardCurrencyInfo));
    profile.Set("soft", Economy::CurrencyUtils::GetAmount(settings.softCurrencyInfo));
}

static void AddCharacterStats(Hash& profile) {
    auto* inventory = AppComponentRegistry::Get<Inventory::InventoryController>();
    auto current = inventory ? inventory->currentCharacter() : nullptr;
    if (!current || !current->character()) return;
    auto add = [&](const char* key, Stats::StatInfo* info) {
        profile.Set(key, Truncate(Stats::StatUtils::GetStatValue(current->character()->statContainer(), info)));
    };
    add("characterAttack", Stats::StatUtils::Map().attackDamageInfo);
    add("characterHealth", Stats::StatUtils::Map().healthInfo);
}

void MainTarvoEventFiller::Fill(DefaultTarvoEvent& event) {
    AddAppInfo(*event.profile);
    AddHistory(*event.profile);
    AddProgress(*event.profile);
    AddCharacterStats(*event.profile);
}

} // namespace Korvastel::KX::Analytics::Tarvo
