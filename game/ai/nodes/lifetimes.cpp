#include "game/ai/nodes/lifetimes.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Battle::AI {

bool SelfHealthLifetime::isActive() const {
    float part = _healthComponent ? _healthComponent->currentHealthPercent() : -1;
    return minPercent <= part && part <= maxercent && part >= 0;
}

void TargetDistanceLifetime::Start(IBehaviourPhase&, IBattleActor& actor) {
    _actor = &actor;
    _target = targetDetector->DetectTarget(actor);
}
bool TargetDistanceLifetime::isActive() const {
    if (!_actor) return false;
    if (!_target) _target = targetDetector->DetectTarget(*_actor);
    return !_target || (_target->transform().position().xy() - _actor->transform().position().xy()).magnitude() > distance;
}

void WaitBehaviour::Start(IBattleActor& actor) {
    for (auto& condition : lifetime)
        if (condition) condition->Start(*this, actor);
}

KORVASTEL_JSON(AlwaysActiveLifetime) {}
KORVASTEL_JSON(DurationLifetime) {
    json.Key("minLength", &DurationLifetime::minLength);
    json.Key("maxLength", &DurationLifetime::maxLength);
}
KORVASTEL_JSON(SelfHealthLifetime) {
    json.Key("minPercent", &SelfHealthLifetime::minPercent);
    json.Key("maxercent", &SelfHealthLifetime::maxercent); // spelled so in the data
}
KORVASTEL_JSON(TargetDistanceLifetime) { json.Key("distance", &TargetDistanceLifetime::distance); }
KORVASTEL_JSON(WaitBehaviour) {
    json.Key("lifetimeMode", &WaitBehaviour::lifetimeMode);
    json.Key("lifetime", &WaitBehaviour::lifetime);
}

} // namespace Korvastel::KX::Battle::AI
