#include "game/ai/phases/moving/move_phase.h"
#include "framework/content/factory/json_table.h"
#include "framework/core/pooling/list_pool.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Battle::AI {

void BaseMoveBehaviour::Start(IBattleActor& actor) {
    BehaviourUtils::SetMovingControl(actor, *this);
    _actor = &actor;
    _body = actor.sceneObject().Get<Body>();
    _moveSpeedModifier->setValue(moveSpeedMultiplier);
    actor.stats().AddModifier(Stats::StatUtils::Map().moveSpeedInfo, _moveSpeedModifier, Stats::StatModifierOrder::PercentageMultiplier);
    OnStart(actor);
}
void BaseMoveBehaviour::Stop(IBattleActor& actor) {
    BehaviourUtils::ClearMovingControl(actor);
    actor.stats().RemoveModifier(Stats::StatUtils::Map().moveSpeedInfo, _moveSpeedModifier.get());
    OnStop(actor);
}
bool BaseMoveBehaviour::HasContacts() const {
    auto contacts = Pooling::ListPoolUtils::Get<Contact>();
    if (_body) _body->GetContacts(*contacts);
    return !contacts->empty();
}

KORVASTEL_JSON(BaseMoveBehaviour) {
    json.Key("moveSpeedMultiplier", &BaseMoveBehaviour::moveSpeedMultiplier, 1);
    json.Key("movementFilters", &BaseMoveBehaviour::movementFilters);
}

} // namespace Korvastel::KX::Battle::AI
