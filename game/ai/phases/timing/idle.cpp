#include "framework/content/factory/json_table.h"
#include "game/ai/behaviour/behaviour_phase.h"
#include "game/basics/tools/behaviour_duration.h"

namespace Korvastel::KX::Battle::AI {

class IdleBehaviour : public Object, public virtual IBehaviourPhase {
public:
    BehaviourDuration duration;
    bool isActive() const override { return duration.isActive(); }
    void Start(IBattleActor&) override { duration.Restart(); }
    void Stop(IBattleActor&) override {}
};

KORVASTEL_JSON(IdleBehaviour) { json.Key("duration", &IdleBehaviour::duration).Needed(); }

} // namespace Korvastel::KX::Battle::AI
