#include "game/progression/season/season_feed.h"
#include "framework/content/factory/json_table.h"
#include "game/app/logging/debug_utils.h"
#include "game/progression/season/season_controller.h"

namespace Korvastel::KX::BattlePass {

using Factory::Json::JsonForm;
using Json::JsonValuesUtils;
using Levels = std::vector<BattlePassSeasonLevelReceipt>;

KORVASTEL_JSON(BattlePassSeasonLevelReceipt) {
    using Level = BattlePassSeasonLevelReceipt;
    json.Key("level", &Level::level).Needed();
    json.Key("points", &Level::points).Needed();
    json.Key("freeRewardId", &Level::freeRewardId);
    json.Key("passRewardId", &Level::passRewardId);
}

namespace Balance {

KORVASTEL_JSON(BattlePassBalanceController) { json.Key("levels", &BattlePassBalanceController::levelList); }
static const DB::TextCheck section("Data", &Factory::Json::CheckText<BattlePassBalanceController>, "seasonBalance");

void BattlePassBalanceController::Reload(const HashPtr& data) {
    Factory::Json::JsonTables::Read(*this, data);
    MarkAsChanged();
}

KORVASTEL_TYPE(BattlePassBalanceController, "Korvastel.KX") {}

} // namespace Balance

static BattlePassSeasonReceipt ReadSeason(const HashPtr& data) {
    BattlePassSeasonReceipt receipt;
    receipt.season = JsonValuesUtils::GetInt32(data, "season");
    receipt.expiredAt = JsonValuesUtils::GetDateTime(data, "expiredAt").ToUtc();
    JsonForm<std::shared_ptr<Economy::IPrice>>::Read(receipt.passPrice, data, "price", nullptr);
    auto* balance = AppComponentRegistry::Get<Balance::IBattlePassBalance>();
    if (data->Contains("levels")) JsonForm<Levels>::Read(receipt.levels, data, "levels", {});
    else if (balance) receipt.levels = balance->levels();
    for (int32_t number = 0; auto& level : receipt.levels) level.level = ++number; // gifts are taken by it, also when it wasn't sent
    return receipt;
}

void BattlePassSeasonController::Reload(const HashPtr& data) {
    _receipt.reset();
    if (JsonValuesUtils::GetBool(data, "enabled")) {
        if (auto season = JsonValuesUtils::GetChild(data, "season")) _receipt = ReadSeason(season);
        else DebugUtils::LogFormat(DebugLevel::Error, "The server says that a season runs, but not which");
    }
    if (auto* controller = AppComponentRegistry::Get<BattlePassController>()) controller->SetSeason(_receipt);
}

KORVASTEL_TYPE(BattlePassSeasonController, "Korvastel.KX") {}

} // namespace Korvastel::KX::BattlePass
