#include "game/campaign/requests/enemy_coins.h"
#include "framework/content/database/db_list.h"
#include "game/actors/actors/actor_utils.h"
#include "game/app/gui/app_settings_info.h"
#include "game/battle/session/battle_session.h"
#include "game/battle/waves/battle_wave.h"

namespace Korvastel::KX::Campaign {

using namespace Battle;

EnemyCoins::EnemyCoins(int32_t coins, const std::vector<std::shared_ptr<BattleRoomStartParams>>& rooms) : _coinsLeft(coins) {
    for (auto& room : rooms)
        for (auto* source : room->componentStorage.GetComponents<IEnemySource>())
            _enemiesLeft += static_cast<int32_t>(source->enemies().size());
}

void EnemyCoins::InitializeBattle(BattleSession& session) {
    _collected->AddCurrency(DB::DBList::GetItem<GUI::AppSettingsInfo>().softCurrencyInfo, 0);
    session.result->AddComponent(_collected, 0);
}

namespace {
class CoinsOnDeath final : public ActorComponent, public virtual IDeathHandler {
public:
    Ref<EnemyCoins> coins;
    void Death() override {
        if (auto purse = std::exchange(coins, nullptr)) purse->Pay();
    }
};
} // namespace

void EnemyCoins::Init(CharacterSpawnProcess& process) {
    if (process.isOpponent()) ActorUtils::AddRuntimeComponent<CoinsOnDeath>(*process.characterController).coins = this;
}

void EnemyCoins::Pay() {
    if (_enemiesLeft <= 0) return;
    int32_t share = _coinsLeft / _enemiesLeft--;
    _coinsLeft -= share;
    if (share > 0) _collected->AddCurrency(DB::DBList::GetItem<GUI::AppSettingsInfo>().softCurrencyInfo, share);
}

} // namespace Korvastel::KX::Campaign
