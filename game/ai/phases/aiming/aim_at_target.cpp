#include "framework/content/factory/json_table.h"
#include "game/ai/behaviour/target_detector.h"
#include "game/ai/phases/aiming/aim_phase.h"

namespace Korvastel::KX::Battle::AI {

// Aims at the nearest enemy.
class AimBehaviour : public BaseAimBehaviour {
public:
    std::shared_ptr<ITargetDetector> targetDetector = CreateDefaultTargetDetector();
protected:
    bool DetectTarget(IBattleActor& actor, Vector2& targetPosition) override {
        auto* target = targetDetector->DetectTarget(actor);
        if (target) targetPosition = target->transform().position().xy();
        return target;
    }
};

KORVASTEL_JSON(AimBehaviour) { json.Base<BaseAimBehaviour>(); }

} // namespace Korvastel::KX::Battle::AI
