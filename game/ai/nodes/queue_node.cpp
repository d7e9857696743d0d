#include "game/ai/nodes/queue_node.h"
#include "engine/math/random.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Battle::AI {

void QueueBehaviourNode::Start(IBattleActor& actor) {
    _endAt = Random::Range(minLoops, std::max(minLoops, maxLoops));
    _index = 0;
    _loops = 0;
    BehaviourNode::Start(actor);
}
NodePhaseData* QueueBehaviourNode::PickNewPhase() {
    if (_index >= phases.size()) {
        _index = 0;
        ++_loops;
    }
    return phases.empty() || !isActive() ? nullptr : &phases[_index++];
}

NodePhaseData* RandomBehaviourNode::PickNewPhase() {
    return phases.empty() ? nullptr : &phases[static_cast<size_t>(Random::Range(0, static_cast<int32_t>(phases.size())))];
}

KORVASTEL_JSON(QueueBehaviourNode) {
    json.Key("endless", &QueueBehaviourNode::endless);
    json.Key("minLoops", &QueueBehaviourNode::minLoops);
    json.Key("maxLoops", &QueueBehaviourNode::maxLoops);
    json.Key("phases", &QueueBehaviourNode::phases).Needed();
}
KORVASTEL_JSON(RandomBehaviourNode) { json.Key("phases", &RandomBehaviourNode::phases).Needed(); }

} // namespace Korvastel::KX::Battle::AI
