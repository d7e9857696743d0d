#include "game/run/arena/arena_progress.h"
#include "engine/scene/guard.h"
#include "framework/ui/binding_forms/binding/item_model.h"

namespace Korvastel::KX::Battle::Arena {

using Forms::Binding::ItemModelIChangeable;

void ArenaProgress::AddStep(int32_t stepIndex, bool isCheckpoint, bool isEnemyPerk) {
    auto& step = *_progressSteps.emplace_back(Make<ArenaProgressStep>());
    step.level = stepIndex;
    step.isCheckpoint = isCheckpoint;
    step.isEnemyPerk = isEnemyPerk;
    if (static_cast<int32_t>(_progressSteps.size()) > stepCountLimit) _progressSteps.erase(_progressSteps.begin());
    _lastStepIndex = std::max(_lastStepIndex, stepIndex);
}
void ArenaProgress::IncreaseCurrentStep() {
    ++currentLevel;
    GuardEach(stepCompleted, this, "stepCompleted");
}

class ItemModelArenaProgress : public ItemModelIChangeable {};
class ItemModelArenaProgressStep : public ItemModelIChangeable {};

KORVASTEL_TYPE(ArenaProgressStep, "Korvastel.KX") {
    type.Property("level", &ArenaProgressStep::level);
    type.Property("isCheckpoint", &ArenaProgressStep::isCheckpoint);
    type.Property("isEnemyPerk", &ArenaProgressStep::isEnemyPerk);
}
KORVASTEL_TYPE(ArenaProgress, "Korvastel.KX") {}
KORVASTEL_TYPE(ItemModelArenaProgress, "Korvastel.KX") {
    type.OfItem<ArenaProgress>("arenaProgress");
    type.OfItem("steps", &ArenaProgress::progressSteps);
    type.OfItem("currentLevel", &ArenaProgress::currentLevel);
    type.OfItem("nextLevel", [](ArenaProgress& progress) { return progress.currentLevel + 1; });
    type.OfItem("currentStepProgress", &ArenaProgress::currentStepProgress);
    type.OfItem("stepCompleted", &ArenaProgress::stepCompleted);
}
KORVASTEL_TYPE(ItemModelArenaProgressStep, "Korvastel.KX") {
    type.OfItem<ArenaProgressStep>("progressStep");
    type.OfItem("level", &ArenaProgressStep::level);
    type.OfItem("isCheckpoint", &ArenaProgressStep::isCheckpoint);
    type.OfItem("isEnemyPerk", &ArenaProgressStep::isEnemyPerk);
}

} // namespace Korvastel::KX::Battle::Arena
