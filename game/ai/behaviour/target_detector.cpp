#include "game/ai/behaviour/target_detector.h"
#include "game/actors/actors/character_manager.h"

namespace Korvastel::KX::Battle::AI {

IBattleActor* SimpleTargetDetector::DetectTarget(IBattleActor& owner) {
    auto* manager = AppComponentRegistry::Get<CharacterManager>();
    return manager ? manager->GetTarget(owner, range) : nullptr;
}
std::shared_ptr<ITargetDetector> CreateDefaultTargetDetector() { return Make<SimpleTargetDetector>(); }

} // namespace Korvastel::KX::Battle::AI
