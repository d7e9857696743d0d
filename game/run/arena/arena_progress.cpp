#include "game/run/arena/arena_progress.h"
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
    stepCompleted();
}

class ItemModelArenaProgress : public ItemModelIChangeable, public virtual Subscriptions::ISubscriber<ArenaProgress> {
public:
    Event<> stepCompleted;
    ArenaProgress* arenaProgress() const { return GetItem<ArenaProgress>(); }
    std::vector<std::shared_ptr<ArenaProgressStep>> steps() const {
        return arenaProgress() ? arenaProgress()->progressSteps() : std::vector<std::shared_ptr<ArenaProgressStep>>();
    }
    int32_t currentLevel() const { return arenaProgress() ? arenaProgress()->currentLevel : 0; }
    int32_t nextLevel() const { return currentLevel() + 1; }
    float currentStepProgress() const { return arenaProgress() ? arenaProgress()->currentStepProgress : 0; }

    using ItemModelIChangeable::Subscribe;
    using ItemModelIChangeable::Unsubscribe;
    void Subscribe(ArenaProgress* source) override { source->stepCompleted.Add({this, &ItemModelArenaProgress::OnStepCompleted}); }
    void Unsubscribe(ArenaProgress* source) override { source->stepCompleted.Remove({this, &ItemModelArenaProgress::OnStepCompleted}); }
protected:
    void InitializeSubscribers(Subscribers& subscribers) override {
        ItemModelIChangeable::InitializeSubscribers(subscribers);
        subscribers.push_back(Make<Subscriptions::SubscriberProxy<ArenaProgress>>(*this));
    }
private:
    void OnStepCompleted() { stepCompleted(); }
};

class ItemModelArenaProgressStep : public ItemModelIChangeable {
public:
    ArenaProgressStep* progressStep() const { return GetItem<ArenaProgressStep>(); }
    int32_t level() const { return progressStep() ? progressStep()->level : 0; }
    bool isCheckpoint() const { return progressStep() && progressStep()->isCheckpoint; }
    bool isEnemyPerk() const { return progressStep() && progressStep()->isEnemyPerk; }
};

KORVASTEL_TYPE(ArenaProgressStep, "Korvastel.KX") {
    type.Property("level", &ArenaProgressStep::level);
    type.Property("isCheckpoint", &ArenaProgressStep::isCheckpoint);
    type.Property("isEnemyPerk", &ArenaProgressStep::isEnemyPerk);
}
KORVASTEL_TYPE(ArenaProgress, "Korvastel.KX") {}
KORVASTEL_TYPE(ItemModelArenaProgress, "Korvastel.KX") {
    type.Property("arenaProgress", &ItemModelArenaProgress::arenaProgress);
    type.Property("steps", &ItemModelArenaProgress::steps);
    type.Property("currentLevel", &ItemModelArenaProgress::currentLevel);
    type.Property("nextLevel", &ItemModelArenaProgress::nextLevel);
    type.Property("currentStepProgress", &ItemModelArenaProgress::currentStepProgress);
    type.Event("stepCompleted", &ItemModelArenaProgress::stepCompleted);
}
KORVASTEL_TYPE(ItemModelArenaProgressStep, "Korvastel.KX") {
    type.Property("progressStep", &ItemModelArenaProgressStep::progressStep);
    type.Property("level", &ItemModelArenaProgressStep::level);
    type.Property("isCheckpoint", &ItemModelArenaProgressStep::isCheckpoint);
    type.Property("isEnemyPerk", &ItemModelArenaProgressStep::isEnemyPerk);
}

} // namespace Korvastel::KX::Battle::Arena
