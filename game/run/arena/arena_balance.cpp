#include "game/run/arena/arena_balance.h"
#include "framework/content/factory/json_table.h"
#include "game/rewards/generator/reward_generator.h"

namespace Korvastel::KX::Battle::Arena {

KORVASTEL_JSON(ArenaRoomBalance) {
    json.Key("info", &ArenaRoomBalance::roomInfo).Needed();
    json.Key("minLevel", &ArenaRoomBalance::minLevel);
    json.Key("maxLevel", &ArenaRoomBalance::maxLevel);
    json.Key("weight", &ArenaRoomBalance::weight);
}
KORVASTEL_JSON(ArenaLevelBalance) {
    json.Key("level", &ArenaLevelBalance::level).AtMost(1000);
    json.Key("waveAmount", &ArenaLevelBalance::waveAmount);
    json.Key("attack", &ArenaLevelBalance::attack);
    json.Key("health", &ArenaLevelBalance::health);
    json.Key("coins", &ArenaLevelBalance::coins);
    json.Key("exp", &ArenaLevelBalance::exp);
    json.Key("enemyPoolId", &ArenaLevelBalance::enemyPoolId).Needed();
    json.Key("spawnValue", &ArenaLevelBalance::spawnValue);
    json.Key("minPowerValue", &ArenaLevelBalance::minPowerValue);
    json.Key("maxPowerValue", &ArenaLevelBalance::maxPowerValue);
}
KORVASTEL_JSON(ArenaCheckpointBalance) { json.Key("rewardId", &ArenaCheckpointBalance::rewardId).Needed(); }
KORVASTEL_JSON(BattleArenaBalanceController) {
    json.Key("rooms", &BattleArenaBalanceController::_rooms);
    json.Key("levels", &BattleArenaBalanceController::_levels);
    json.Key("rewards", &BattleArenaBalanceController::_checkpoints);
    json.Key("levelUpRooms", &BattleArenaBalanceController::_levelUpRooms);
    json.Key("checkpointRooms", &BattleArenaBalanceController::_checkpointRooms);
    json.Key("waveAmount", &BattleArenaBalanceController::_waveAmount);
    json.Key("waveMaxDuration", &BattleArenaBalanceController::_waveMaxDuration);
    json.Key("waveSpawnDelay", &BattleArenaBalanceController::_waveSpawnDelay);
}

void BattleArenaBalanceController::Reload(const HashPtr& data) {
    Factory::Json::JsonTables::Read(*this, data);
    for (auto& checkpoint : _checkpoints)
        checkpoint.rewardItems = Rewards::Generator::RewardGeneratorUtils::CreatePreview(checkpoint.rewardId);
    MarkAsChanged();
}
void BattleArenaBalanceController::Clear() {
    _rooms.clear();
    _levels.clear();
    _checkpoints.clear();
    _levelUpRooms = _checkpointRooms = _waveAmount = 0;
    _waveMaxDuration = _waveSpawnDelay = 0;
}

static const DB::TextCheck section("Data", &Factory::Json::CheckText<BattleArenaBalanceController>, "arena");

KORVASTEL_TYPE(BattleArenaBalanceController, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle::Arena
