#pragma once
#include "game/actors/spawn/spawn_request.h"
#include "game/battle/result/result_counters.h"
#include "game/battle/rooms/room_start_params.h"

namespace Korvastel::KX::Campaign {

// Every enemy that falls pays its share of the stage's coins.
class EnemyCoins : public Object, public virtual Battle::IBattleInitializer, public virtual Battle::IBattleCharacterInitializer {
public:
    EnemyCoins(int32_t coins, const std::vector<std::shared_ptr<Battle::BattleRoomStartParams>>& rooms);
    void InitializeBattle(Battle::BattleSession& session) override;
    void Init(Battle::CharacterSpawnProcess& process) override;
    void Pay();
private:
    int32_t _coinsLeft, _enemiesLeft = 0;
    std::shared_ptr<Battle::Result::BattleCollectedCurrencyComponent> _collected = Make<Battle::Result::BattleCollectedCurrencyComponent>();
};

} // namespace Korvastel::KX::Campaign
