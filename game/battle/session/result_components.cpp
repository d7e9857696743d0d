#include "game/battle/session/result_components.h"
#include "engine/math/saturate.h"
#include "engine/time/clock.h"

namespace Korvastel::KX::Battle::Result {

void BattleEnemyCounterComponent::AddEnemy() {
    ++enemyCount;
    MarkAsChanged();
}
void BattleEnemyCounterComponent::AddBoss() {
    ++bossCount;
    MarkAsChanged();
}
void BattleRoomCounterComponent::AddCompletedRoom() {
    ++completedRooms;
    MarkAsChanged();
}
float BattleTimeComponent::length() const { return started ? static_cast<float>((finished ? finishedAt : Time::now()) - startedAt) : 0; }

void BattleCollectedCurrencyComponent::AddCurrency(Economy::CurrencyInfo* currencyInfo, int32_t amount) {
    auto known = std::ranges::find_if(collectedCurrencies, [&](auto& currency) { return currency->currencyInfo == currencyInfo; });
    auto entry = known == collectedCurrencies.end() ? collectedCurrencies.emplace_back(Make<CollectedCurrencyResult>()) : *known;
    entry->currencyInfo = currencyInfo;
    entry->amount = Saturate(int64_t{entry->amount} + amount);
    entry->MarkAsChanged();
    MarkAsChanged();
}

KORVASTEL_TYPE(BattleEnemyCounterComponent, "Korvastel.KX") {
    type.Property("enemyCount", &BattleEnemyCounterComponent::enemyCount);
    type.Property("bossCount", &BattleEnemyCounterComponent::bossCount);
}
KORVASTEL_TYPE(BattleRoomCounterComponent, "Korvastel.KX") { type.Property("completedRooms", &BattleRoomCounterComponent::completedRooms); }
KORVASTEL_TYPE(CollectedCurrencyResult, "Korvastel.KX") {
    type.Property("currencyInfo", &CollectedCurrencyResult::currencyInfo);
    type.Property("amount", &CollectedCurrencyResult::amount);
    type.Property("appliedAmount", &CollectedCurrencyResult::appliedAmount);
}

} // namespace Korvastel::KX::Battle::Result
