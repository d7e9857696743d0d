#include "game/run/wormhole/wormhole_balance.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Battle::Wormhole {

KORVASTEL_JSON(WormholeLevelBalance) {
    json.Key("level", &WormholeLevelBalance::level).AtMost(1000);
    json.Key("attack", &WormholeLevelBalance::attack);
    json.Key("health", &WormholeLevelBalance::health);
    json.Key("coins", &WormholeLevelBalance::coins);
    json.Key("exp", &WormholeLevelBalance::exp);
    json.Key("roomPoolId", &WormholeLevelBalance::roomPoolId).Needed();
    json.Key("enemyPoolId", &WormholeLevelBalance::enemyPoolId).Needed();
    json.Key("spawnValue", &WormholeLevelBalance::spawnValue);
    json.Key("minPowerValue", &WormholeLevelBalance::minPowerValue);
    json.Key("maxPowerValue", &WormholeLevelBalance::maxPowerValue);
}
KORVASTEL_JSON(WormholeBalance) {
    json.Key("id", &WormholeBalance::id).Needed();
    json.Key("levels", &WormholeBalance::levels);
}
KORVASTEL_JSON(WormholeBalanceContainer) { json.Key("wormholes", &WormholeBalanceContainer::_wormholes); }

void WormholeBalanceContainer::Reload(const HashPtr& data) {
    Factory::Json::JsonTables::Read(*this, data);
    MarkAsChanged();
}

static const DB::TextCheck section("Data", &Factory::Json::CheckText<WormholeBalanceContainer>, "wormholes");

KORVASTEL_TYPE(WormholeBalanceContainer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle::Wormhole
