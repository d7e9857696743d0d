#include "engine/animation/animator_controller.h"
#include "engine/app/log.h"

namespace Korvastel {

template<class T> static size_t IndexOf(const std::vector<T>& list, std::string_view name) {
    auto at = std::find_if(list.begin(), list.end(), [&](const T& item) { return item.name == name; });
    return at == list.end() ? AnimatorController::None : static_cast<size_t>(at - list.begin());
}
size_t AnimatorController::FindParameter(std::string_view name) const { return IndexOf(parameters, name); }

void AnimatorController::Connect(std::vector<AnimatorTransition>& transitions, const std::string& from) {
    std::erase_if(transitions, [&](AnimatorTransition& transition) {
        transition.target = IndexOf(states, transition.to);
        const std::string* wrong = transition.target == None ? &transition.to : nullptr;
        for (auto& condition : transition.conditions) {
            condition.index = FindParameter(condition.parameter);
            if (condition.index == None) wrong = &condition.parameter;
            else transition.usesTrigger |= parameters[condition.index].kind == AnimatorParameter::Kind::Trigger;
        }
        if (wrong) Log::Error("{0}: the transition from {1} to {2} names \"{3}\", which isn't there; it is left out.", resourcePath, from, transition.to, *wrong);
        return wrong != nullptr;
    });
}

void AnimatorController::OnLoaded() {
    Connect(anyState, "any state");
    for (auto& state : states) {
        Connect(state.transitions, state.name);
        if (state.speedParameter.empty()) continue;
        state.speedIndex = FindParameter(state.speedParameter);
        if (state.speedIndex == None) Log::Error("{0}: the state {1} takes its speed from \"{2}\", which is no parameter.", resourcePath, state.name, state.speedParameter);
    }
}

AnimatorOverrideController::AnimatorOverrideController(AnimatorController* over) {
    if (!over || !over->shared()) return;
    _shared = Korvastel::Share(*over->shared());
    for (auto& state : _shared->states) {
        AnimationClip* base = state.clip.get();
        auto isBase = [&](const Override& known) { return known.base == base; };
        if (!base || std::any_of(_overrides.begin(), _overrides.end(), isBase)) continue;
        AnimationClip* clip = over->ClipOf(state);
        _overrides.push_back({base, clip == base ? nullptr : clip});
    }
}
void AnimatorOverrideController::setOverrides(const std::vector<Override>& overrides) {
    for (auto& [base, clip] : overrides)
        for (auto& known : _overrides)
            if (known.base == base) known.clip = clip;
}
AnimationClip* AnimatorOverrideController::ClipOf(const AnimatorState& state) const {
    AnimationClip* base = state.clip.get();
    for (auto& known : _overrides)
        if (known.base == base && known.clip) return known.clip;
    return base;
}

KORVASTEL_ENUM(AnimatorParameter::Kind, {"Bool", AnimatorParameter::Kind::Bool}, {"Float", AnimatorParameter::Kind::Float}, {"Trigger", AnimatorParameter::Kind::Trigger});
KORVASTEL_ENUM(AnimatorCondition::Test, {"IsOn", AnimatorCondition::Test::IsOn}, {"IsOff", AnimatorCondition::Test::IsOff},
               {"Above", AnimatorCondition::Test::Above}, {"Below", AnimatorCondition::Test::Below});

KORVASTEL_TYPE(AnimatorParameter, "Korvastel.Engine") {
    type.Field("name", &AnimatorParameter::name);
    type.Field("kind", &AnimatorParameter::kind);
    type.Field("value", &AnimatorParameter::value);
}
KORVASTEL_TYPE(AnimatorCondition, "Korvastel.Engine") {
    type.Field("parameter", &AnimatorCondition::parameter);
    type.Field("test", &AnimatorCondition::test);
    type.Field("value", &AnimatorCondition::value);
}
KORVASTEL_TYPE(AnimatorTransition, "Korvastel.Engine") {
    type.Field("to", &AnimatorTransition::to);
    type.Field("conditions", &AnimatorTransition::conditions);
    type.Field("exitTime", &AnimatorTransition::exitTime);
    type.Field("blend", &AnimatorTransition::blend);
}
KORVASTEL_TYPE(AnimatorState, "Korvastel.Engine") {
    type.Field("name", &AnimatorState::name);
    type.Field("clip", &AnimatorState::clip);
    type.Field("speed", &AnimatorState::speed);
    type.Field("speedParameter", &AnimatorState::speedParameter);
    type.Field("transitions", &AnimatorState::transitions);
}
KORVASTEL_TYPE(AnimatorController, "Korvastel.Engine") {
    type.Field("parameters", &AnimatorController::parameters);
    type.Field("states", &AnimatorController::states);
    type.Field("anyState", &AnimatorController::anyState);
}
KORVASTEL_TYPE(AnimatorOverrideController, "Korvastel.Engine") {}

} // namespace Korvastel
