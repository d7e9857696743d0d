#include "game/ai/behaviour/behaviour_machine.h"
#include "framework/content/factory/json_table.h"
#include "game/actors/actors/actor_utils.h"

namespace Korvastel::KX::Battle::AI {

void BehaviourMachine::Start() {
    if (_started || !behaviourPhase) return;
    _started = true;
    behaviourPhase->Start(*actor());
}
void BehaviourMachine::Stop() {
    if (std::exchange(_started, false)) behaviourPhase->Stop(*actor());
}
void BehaviourMachine::Update() {
    if (_started) BehaviourUtils::UpdatePhase(behaviourPhase.get());
}
void BehaviourMachine::FixedUpdate() {
    if (_started) BehaviourUtils::FixedUpdatePhase(behaviourPhase.get());
}

void BehaviourMachine::OnDrawGizmos(bool isSelected) {
    if (_started) BehaviourUtils::DrawPhaseGizmos(behaviourPhase.get(), isSelected);
}

void BehaviourInitializer::Apply(IBattleActor& actor) {
    if (enabled()) InitializeAI(actor);
}
void BehaviourInitializer::InitializeAI(IBattleActor& actor) {
    auto& machine = ActorUtils::AddRuntimeComponent<BehaviourMachine>(actor);
    auto graph = Korvastel::Json::Hash::FromString(settings ? settings->text : std::string());
    if (graph)
        machine.behaviourPhase = Factory::Json::SerializerOf<IBehaviourPhase>().Deserialize(graph);
    else
        Log::Error("{0} has a behaviour that can't be read", actor.id());
}

template<class T> static void Call(IBehaviourPhaseBase* phase, void (T::*method)()) {
    auto* called = Cast<T>(phase);
    if (!called) return;
    if (!Profiler::on) return (called->*method)();
    Profiler::Sample sample(Debugging::ProfilerUtils::GetComponentSampler(phase));
    (called->*method)();
}
void BehaviourUtils::UpdatePhase(IBehaviourPhaseBase* phase) { Call(phase, &IUpdatable::Update); }
void BehaviourUtils::FixedUpdatePhase(IBehaviourPhaseBase* phase) { Call(phase, &IFixedUpdatable::FixedUpdate); }

void BehaviourUtils::DrawPhaseGizmos(IBehaviourPhaseBase* phase, bool isSelected) {
    if (auto* lines = Cast<IGizmos>(phase)) lines->OnDrawGizmos(isSelected);
}

static const DB::TextCheck graphs("Behaviour", &Factory::Json::CheckText<std::shared_ptr<IBehaviourPhase>>);

KORVASTEL_TYPE(BehaviourInitializer, "Korvastel.KX") { type.Field("settings", &BehaviourInitializer::settings).NotNull(); }

} // namespace Korvastel::KX::Battle::AI
