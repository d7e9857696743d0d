#include "game/battle/result/result_counters.h"
#include "engine/time/clock.h"
#include "game/actors/actors/actor_utils.h"
#include "game/battle/session/battle_session.h"

namespace Korvastel::KX::Battle::Result {

void BattleTimeInitializer::InitializeBattle(BattleSession& session) {
    _timeComponent = Make<BattleTimeComponent>();
    session.result->AddComponent(_timeComponent, 0);
}
void BattleTimeInitializer::RoomStart(BattleRoom&) {
    if (std::exchange(_timeComponent->started, true)) return;
    _timeComponent->startedAt = Time::now();
}
void BattleTimeInitializer::HandleResult(BattleSessionResult&) {
    _timeComponent->finished = true;
    _timeComponent->finishedAt = Time::now();
}

namespace {

class EnemyCounterComponent final : public ActorComponent, public virtual IDeathHandler {
public:
    std::shared_ptr<BattleEnemyCounterComponent> counterComponent;
    bool isBoss = false;
    void Death() override { isBoss ? counterComponent->AddBoss() : counterComponent->AddEnemy(); }
};

class EnemyCounterInitializer final : public Object, public virtual IBattleCharacterInitializer {
public:
    explicit EnemyCounterInitializer(std::shared_ptr<BattleEnemyCounterComponent> counter) : _counterComponent(std::move(counter)) {}
    void Init(CharacterSpawnProcess& process) override {
        if (!process.isOpponent()) return;
        auto& counter = ActorUtils::AddRuntimeComponent<EnemyCounterComponent>(*process.characterController);
        counter.counterComponent = _counterComponent;
        counter.isBoss = process.isBoss();
    }
private:
    std::shared_ptr<BattleEnemyCounterComponent> _counterComponent;
};

} // namespace

void BattleEnemyCounterInitializer::InitializeBattle(BattleSession& session) {
    auto counter = Make<BattleEnemyCounterComponent>();
    session.result->AddComponent(counter, 0);
    session.componentStorage().Add(Make<EnemyCounterInitializer>(counter));
}

void BattleRoomCounterInitializer::InitializeBattle(BattleSession& session) {
    _counterComponent = Make<BattleRoomCounterComponent>();
    session.result->AddComponent(_counterComponent, 0);
}
void BattleRoomCounterInitializer::ExitRoom(BattleRoom&) {
    if (_counterComponent) _counterComponent->AddCompletedRoom();
}

} // namespace Korvastel::KX::Battle::Result
