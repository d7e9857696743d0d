#include "game/ai/nodes/condition_node.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Battle::AI {

bool IsLifetimeActive(LifetimeMode mode, const BehaviourLifetimes& lifetimes) {
    auto active = [](auto& lifetime) { return lifetime && lifetime->isActive(); };
    switch (mode) {
    case LifetimeMode::All:
        return std::ranges::all_of(lifetimes, active);
    case LifetimeMode::Any:
        return std::ranges::any_of(lifetimes, active);
    }
    return false;
}

void ConditionBehaviourNode::Start(IBattleActor& actor) {
    for (auto& entry : phases)
        for (auto& lifetime : entry.lifetime)
            if (lifetime) lifetime->Start(*this, actor);
    BehaviourNode::Start(actor);
}
NodePhaseData* ConditionBehaviourNode::PickNewPhase() {
    auto found = std::ranges::find_if(phases, [](auto& entry) { return IsLifetimeActive(entry.lifetimeMode, entry.lifetime); });
    return found == phases.end() ? nullptr : &*found;
}

KORVASTEL_ENUM(LifetimeMode, {"All", LifetimeMode::All}, {"Any", LifetimeMode::Any});
KORVASTEL_JSON(ConditionPhaseData) {
    json.Base<NodePhaseData>();
    json.Key("lifetimeMode", &ConditionPhaseData::lifetimeMode);
    json.Key("lifetime", &ConditionPhaseData::lifetime);
}
KORVASTEL_JSON(ConditionBehaviourNode) { json.Key("phases", &ConditionBehaviourNode::phases).Needed(); }

} // namespace Korvastel::KX::Battle::AI
