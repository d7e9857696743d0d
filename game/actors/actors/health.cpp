#include "game/actors/actors/health.h"
#include "game/actors/actors/actor_utils.h"
#include "game/basics/tools/dispatch.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Battle {

HealthRuntimeComponent* HealthRuntimeComponent::AddTo(IBattleActor& actor) {
    auto* stat = actor.stats().GetStat(Stats::StatUtils::Map().healthInfo);
    if (!stat) return nullptr;
    auto& health = ActorUtils::AddRuntimeComponent<HealthRuntimeComponent>(actor, Priority);
    health.healthStat = stat;
    health.currentHealth = health.maxHealth();
    health.death.Add({Cast<IDeathHandler>(&actor), &IDeathHandler::Death});
    return &health;
}

int32_t HealthRuntimeComponent::maxHealth() const { return healthStat ? Stats::StatUtils::GetRoundValue(*healthStat) : 0; }
float HealthRuntimeComponent::currentHealthPercent() const {
    int32_t max = maxHealth();
    return max == 0 ? 0 : Clamp01(static_cast<float>(currentHealth) / static_cast<float>(max));
}

void HealthRuntimeComponent::HandleDamage(IncomingDamageData& damage) {
    if (_alive && !damage.ignore()) ReleaseDamage(damage.totalDamage());
}
void HealthRuntimeComponent::ReleaseDamage(int32_t damage) {
    currentHealth -= damage;
    GuardEach(damageReceived, this, "damageReceived", damage);
    GuardEach(healthChange, this, "healthChange", damage);
    if (currentHealth <= 0) {
        currentHealth = 0;
        GuardEach(death, this, "death");
    }
    MarkAsChanged();
}

void HealthRuntimeComponent::HandleHeal(IncomingHealData& heal) {
    if (_alive && heal.totalHeal() > 0) ReleaseHeal(heal.totalHeal());
}
void HealthRuntimeComponent::ReleaseHeal(int32_t heal) {
    if (int32_t max = maxHealth(); currentHealth < max) {
        currentHealth = std::min(max, currentHealth + heal);
        GuardEach(healthChange, this, "healthChange", heal);
    }
    GuardEach(healReceived, this, "healReceived", heal);
    MarkAsChanged();
}

void HealthChangeHandlerComponent::Handle(Stats::StatInfo* statInfo, float valueDelta) {
    if (valueDelta > 0 && statInfo == healthStatInfo) ActorUtils::Heal(*actor(), Truncate(valueDelta));
}

void HealEfficiencyComponent::HandleHeal(IncomingHealData& heal) {
    heal.bonus += Truncate((bonusStat ? bonusStat->value() : 0) * static_cast<float>(heal.value));
}

void DamageReceiverContainerComponent::HandleDamage(IncomingDamageData& damage) {
    WalkLive(_receivers, "HandleDamage", [&](IDamageReceiver& receiver) { receiver.HandleDamage(damage); });
}

// Screens and bars of the battle read these.
KORVASTEL_TYPE(HealthRuntimeComponent, "Korvastel.KX") {
    type.Property("currentHealth", &HealthRuntimeComponent::currentHealth);
    type.Property("maxHealth", &HealthRuntimeComponent::maxHealth);
    type.Property("currentHealthPercent", &HealthRuntimeComponent::currentHealthPercent);
    type.Event("healthChange", &HealthRuntimeComponent::healthChange);
    type.Event("damageReceived", &HealthRuntimeComponent::damageReceived);
    type.Event("healReceived", &HealthRuntimeComponent::healReceived);
}

} // namespace Korvastel::KX::Battle
