#pragma once
#include "game/actors/spawn/spawn_request.h"
#include "game/battle/result/result_counters.h"
#include "game/battle/rooms/room_start_params.h"

namespace Korvastel::KX::Campaign {

// Every enemy that falls drops its share of the stage's coins, and some experience.
class EnemyCoins : public Object, public virtual Battle::IBattleCharacterInitializer {
public:
    EnemyCoins(int32_t coins, const std::vector<std::shared_ptr<Battle::BattleRoomStartParams>>& rooms);
    void Init(Battle::CharacterSpawnProcess& process) override;
    void Pay(Battle::IBattleActor& enemy);
private:
    int32_t _coinsLeft, _enemiesLeft = 0;
};

} // namespace Korvastel::KX::Campaign
