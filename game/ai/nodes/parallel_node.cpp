#include "game/ai/nodes/parallel_node.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Battle::AI {

bool ParallelBehaviourNode::isActive() const {
    return std::ranges::any_of(phases, [](auto& entry) { return !entry.free && entry.behaviour && entry.behaviour->isActive(); });
}
void ParallelBehaviourNode::Start(IBattleActor& actor) {
    _isRunning = true;
    for (auto& entry : phases)
        if (_isRunning && entry.behaviour) entry.behaviour->Start(actor);
}
void ParallelBehaviourNode::Stop(IBattleActor& actor) {
    _isRunning = false;
    for (auto& entry : phases)
        if (entry.behaviour) entry.behaviour->Stop(actor);
}
void ParallelBehaviourNode::Update() {
    for (auto& entry : phases)
        if (_isRunning && entry.behaviour && entry.behaviour->isActive()) BehaviourUtils::UpdatePhase(entry.behaviour.get());
}
void ParallelBehaviourNode::FixedUpdate() {
    for (auto& entry : phases)
        if (_isRunning && entry.behaviour && entry.behaviour->isActive()) BehaviourUtils::FixedUpdatePhase(entry.behaviour.get());
}

KORVASTEL_JSON(ParallelNodePhaseData) {
    json.Base<NodePhaseData>();
    json.Key("free", &ParallelNodePhaseData::free);
}
KORVASTEL_JSON(ParallelBehaviourNode) { json.Key("phases", &ParallelBehaviourNode::phases).Needed(); }

} // namespace Korvastel::KX::Battle::AI
