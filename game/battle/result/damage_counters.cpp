#include "game/battle/result/damage_counters.h"
#include "engine/math/saturate.h"

namespace Korvastel::KX::Battle::Result {

namespace {

template<class List, class Owner, class Key> void Book(List& list, Key Owner::*key, Key value, int32_t damage) {
    auto known = std::ranges::find_if(list, [&](auto& entry) { return (*entry).*key == value; });
    auto entry = known == list.end() ? list.emplace_back(Make<Owner>()) : *known;
    (*entry).*key = value;
    entry->totalDamage = Saturate(int64_t{entry->totalDamage} + damage);

    int64_t sum = 0;
    for (auto& each : list) sum += each->totalDamage;
    for (auto& each : List(list)) {
        each->percent = sum > 0 ? Clamp01(static_cast<float>(each->totalDamage) / static_cast<float>(sum)) : 0;
        each->MarkAsChanged();
    }
}

} // namespace

void BattleDoneDamageComponent::AddDoneDamage(CharacterCategory characterCategory, int32_t damageValue) {
    if (damageValue <= 0) return;
    Book(doneDamages, &DoneDamageResult::characterCategory, characterCategory, damageValue);
    MarkAsChanged();
}
void BattleReceivedDamageComponent::AddReceivedDamage(DamageTypeInfo* damageType, int32_t damageValue) {
    if (damageValue <= 0) return;
    Book(receivedDamages, &ReceivedDamageResult::damageType, damageType, damageValue);
    MarkAsChanged();
}

KORVASTEL_TYPE(DoneDamageResult, "Korvastel.KX") {
    type.Property("characterCategory", &DoneDamageResult::characterCategory);
    type.Property("totalDamage", &DoneDamageResult::totalDamage);
    type.Property("percent", &DoneDamageResult::percent);
}
KORVASTEL_TYPE(ReceivedDamageResult, "Korvastel.KX") {
    type.Property("damageType", &ReceivedDamageResult::damageType);
    type.Property("totalDamage", &ReceivedDamageResult::totalDamage);
    type.Property("percent", &ReceivedDamageResult::percent);
}

} // namespace Korvastel::KX::Battle::Result
