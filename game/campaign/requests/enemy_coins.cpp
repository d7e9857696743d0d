#include "game/campaign/requests/enemy_coins.h"
#include "framework/content/database/db_list.h"
#include "game/actors/actors/actor_utils.h"
#include "game/app/gui/app_settings_info.h"
#include "game/battle/session/battle_session.h"
#include "game/battle/waves/battle_wave.h"
#include "game/run/drops/drop_manager.h"

namespace Korvastel::KX::Campaign {

using namespace Battle;

EnemyCoins::EnemyCoins(int32_t coins, const std::vector<std::shared_ptr<BattleRoomStartParams>>& rooms) : _coinsLeft(coins) {
    for (auto& room : rooms)
        for (auto* source : room->componentStorage.GetComponents<IEnemySource>())
            _enemiesLeft += static_cast<int32_t>(source->enemies().size());
}

namespace {
class DropsOnDeath final : public ActorComponent, public virtual IDeathHandler {
public:
    Ref<EnemyCoins> coins;
    void Death() override {
        if (auto purse = std::exchange(coins, nullptr)) purse->Pay(*actor());
    }
};
} // namespace

void EnemyCoins::Init(CharacterSpawnProcess& process) {
    if (process.isOpponent()) ActorUtils::AddRuntimeComponent<DropsOnDeath>(*process.characterController).coins = this;
}

void EnemyCoins::Pay(IBattleActor& enemy) {
    auto* drops = AppComponents::AppComponentRegistry::Get<BattleDropManager>();
    if (_enemiesLeft <= 0 || !drops) return;
    int32_t share = _coinsLeft / _enemiesLeft--;
    _coinsLeft -= share;
    auto& map = DB::DBList::GetItem<DropMap>();
    std::vector<DropItemParams> items{{0, map.expInfo, Make<PerkLevelExpDropItem>(10)}};
    if (share > 0) items.push_back({0, map.coinsInfo, Make<CurrencyDropItem>(DB::DBList::GetItem<GUI::AppSettingsInfo>().softCurrencyInfo, share)});
    drops->SpawnDrop(enemy, items);
}

} // namespace Korvastel::KX::Campaign
