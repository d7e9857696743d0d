#include "game/actors/actors/actor_utils.h"
#include "game/actors/actors/character_state.h"
#include "game/actors/actors/health.h"
#include "game/basics/tools/dispatch.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Battle::ActorUtils {

void AddComponent(IBattleActor& actor, const std::shared_ptr<IActorComponent>& component, int32_t priority) {
    component->setActor(&actor);
    actor.componentStorage().Add(component, priority);
}

IActorComponent& AddRuntimeComponent(IBattleActor& actor, const TypeInfo& type, int32_t priority) {
    auto component = CastShared<IActorComponent>(type.construct ? type.Create() : nullptr);
    if (!component) throw std::invalid_argument(type.name + " is no part of an actor.");
    AddComponent(actor, component, priority);
    return *component;
}

bool IsAliveActor(IBattleActor& actor) {
    auto* state = GetRuntimeComponent<CharacterStateComponent>(actor);
    return !state || state->state() != CharacterStates::Death;
}
bool IsAliveActor(const Ref<IBattleActor>& actor) { return actor && IsAliveActor(*actor); }

void Damage(IBattleActor& actor, const IncomingDamageData& damage) {
    if (auto* receiver = Cast<IDamageReceiver>(&actor)) {
        IncomingDamageData copy = damage;
        receiver->HandleDamage(copy);
    }
}

bool CanApplyDamage(IBattleActor& actor, const IncomingDamageData& damage) {
    for (auto* filter : actor.componentStorage().GetComponents<IDamageFilter>())
        if (!filter->CanApply(damage)) return false;
    return true;
}

void ApplyDamage(IBattleActor& actor, IncomingDamageData& damage) {
    Dispatch<IDamageReceiver>(actor.componentStorage(), "HandleDamage", [&](IDamageReceiver& receiver) { receiver.HandleDamage(damage); });
}

void Heal(IBattleActor& actor, int32_t heal) {
    IncomingHealData data{heal};
    if (auto* receiver = Cast<IHealReceiver>(&actor)) receiver->HandleHeal(data);
}

void Revive(IBattleActor& actor, float healPercent) {
    if (auto* handler = Cast<IReviveHandler>(&actor)) handler->Revive();
    auto* health = healPercent > 0 ? GetRuntimeComponent<HealthRuntimeComponent>(actor) : nullptr;
    if (health) Heal(actor, FloorToInt(static_cast<float>(health->maxHealth()) * healPercent));
}

void Death(IBattleActor& actor) {
    if (auto* handler = Cast<IDeathHandler>(&actor)) handler->Death();
}

void AddActorStatModifier(IBattleActor& actor, Stats::StatInfo* statInfo, const std::shared_ptr<Stats::IStatModifier>& modifier,
                          Stats::StatModifierOrder order) {
    float before = Stats::StatUtils::GetStatValue(actor.stats(), statInfo);
    actor.stats().AddModifier(statInfo, modifier, order);
    SendStatValueChange(actor, statInfo, Stats::StatUtils::GetStatValue(actor.stats(), statInfo) - before);
}
void SendStatValueChange(IBattleActor& actor, Stats::StatInfo* statInfo, float valueDelta) {
    Dispatch<IStatValueChangeHandler>(actor.componentStorage(), "Handle",
                                      [&](IStatValueChangeHandler& handler) { handler.Handle(statInfo, valueDelta); });
}

} // namespace Korvastel::KX::Battle::ActorUtils
