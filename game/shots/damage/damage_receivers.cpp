#include "game/shots/damage/damage_receivers.h"
#include "engine/time/clock.h"
#include "framework/core/random/random_utils.h"

namespace Korvastel::KX::Battle {

const DamageElementStatContainer::ElementDamageStat* DamageElementStatContainer::GetElementDamageStat(const DamageTypeInfo* type) const {
    auto found = std::ranges::find(_elementStats, type, &ElementDamageStat::damageTypeInfo);
    return found == _elementStats.end() ? nullptr : &*found;
}
float DamageElementStatContainer::GetElementDamageValue(const DamageTypeInfo* type) const {
    auto* element = GetElementDamageStat(type);
    return element && element->stat ? element->stat->value() : 0;
}

void DamageElementPercentageResistance::HandleDamage(IncomingDamageData& damage) {
    damage.resistance += FloorToInt(statContainer.GetElementDamageValue(damage.damageType) * static_cast<float>(damage.initialValue));
}
void DamageElementPercentageVulnerability::HandleDamage(IncomingDamageData& damage) {
    damage.additional += FloorToInt(statContainer.GetElementDamageValue(damage.damageType) * static_cast<float>(damage.initialValue));
}

bool DodgeComponent::CheckDodge() {
    float chance = dodgeChanceStat ? dodgeChanceStat->value() : 0;
    if (chance <= 0 || !Utils::RandomUtils::IsChance(chance)) return false;
    OnDodge();
    return true;
}
void DodgeComponent::HandleDamage(IncomingDamageData& damage) {
    if (CheckDodge()) damage.dodge = true;
}

bool PlayerDamageFilter::CanApply(const IncomingDamageData& damage) {
    return IgnoreFilter(damage) || Time::now() + Time::Rounding >= _lastDamageAt + cooldown;
}
void PlayerDamageFilter::HandleDamage(IncomingDamageData& damage) {
    if (!IgnoreFilter(damage)) _lastDamageAt = Time::now();
}

KORVASTEL_TYPE(DodgeComponent, "Korvastel.KX") { type.Event("dodge", &DodgeComponent::dodge); }

} // namespace Korvastel::KX::Battle
