#include "framework/ui/binding_forms/effects/composite_effects.h"
#include "engine/scene/scene_object.h"
#include "framework/ui/binding_forms/effects/effect_player.h"

namespace Korvastel::Effects {

using EffectPlayerUtils::MillisecondsToSeconds;
using EffectPlayerUtils::SecondsToMilliseconds;

bool GUIEffectGroup::Initialize() {
    if (!getFromChildren) return true;
    effects.clear();
    // Nothing below an inactive object is active: there all count.
    for (auto* effect : sceneObject().AllBelow<GUIEffect>(sceneObject().isActive() ? Search::Active : Search::All))
        if (effect != this) effects.emplace_back(effect);
    return true;
}
void GUIEffectGroup::SetNormalizedTime(float value) {
    for (auto& effect : effects)
        if (effect) effect->setNormalizedTime(value);
}

void GUIEffectMix::SetNormalizedTime(float value) {
    for (auto& [effect, elementCurve, start, end] : effects) {
        if (!effect) continue;
        float local = value < start ? 0 : value > end || end <= start ? 1 : (value - start) / (end - start);
        effect->setNormalizedTime(elementCurve.Evaluate(local));
    }
}

// Queues and sequences.
static GUIEffectBase* EffectOf(const Ref<GUIEffect>& element) { return element.get(); }
static GUIEffectBase* EffectOf(const GUIEffectSequence::Element& element) { return element.effect.get(); }
static int32_t Milliseconds(const GUIEffectBase& effect) { return SecondsToMilliseconds(std::max(effect.length(), 0.0f)); }
template<class E> static int32_t Milliseconds(const std::vector<E>& elements) {
    int32_t total = 0;
    for (auto& element : elements)
        if (auto* effect = EffectOf(element)) total += Milliseconds(*effect);
    return total;
}
// What is over stands at its end, what is still to come at its start.
template<class E> static void ShowInTurn(const std::vector<E>& elements, int32_t time) {
    for (auto& element : elements)
        if (auto* effect = EffectOf(element)) {
            int32_t length = Milliseconds(*effect);
            effect->setNormalizedTime(length > 0 ? static_cast<float>(time) / static_cast<float>(length) : 0);
            time -= length;
        }
}

bool GUIEffectQueue::Initialize() {
    _totalMilliseconds = Milliseconds(effects);
    return true;
}
void GUIEffectQueue::ResetDefaultTime() { defaultTime = MillisecondsToSeconds(Milliseconds(effects)); }
void GUIEffectQueue::SetNormalizedTime(float value) { ShowInTurn(effects, FloorToInt(static_cast<float>(_totalMilliseconds) * value)); }

float GUIEffectSequence::length() const { return MillisecondsToSeconds(Milliseconds(elements)); }
void GUIEffectSequence::SetNormalizedTime(float value) { ShowInTurn(elements, FloorToInt(static_cast<float>(Milliseconds(elements)) * value)); }

KORVASTEL_TYPE(GUIEffectGroup, "Korvastel.Effects") {
    type.Field("effects", &GUIEffectGroup::effects);
    type.Field("getFromChildren", &GUIEffectGroup::getFromChildren);
}
KORVASTEL_TYPE(GUIEffectMix::Element, "Korvastel.Effects") {
    type.Field("effect", &GUIEffectMix::Element::effect);
    type.Field("curve", &GUIEffectMix::Element::curve);
    type.Field("start", &GUIEffectMix::Element::start);
    type.Field("end", &GUIEffectMix::Element::end);
}
KORVASTEL_TYPE(GUIEffectMix, "Korvastel.Effects") { type.Field("effects", &GUIEffectMix::effects); }
KORVASTEL_TYPE(GUIEffectQueue, "Korvastel.Effects") {
    type.Field("effects", &GUIEffectQueue::effects);
    type.Method("ResetDefaultTime", &GUIEffectQueue::ResetDefaultTime);
}
KORVASTEL_TYPE(GUIEffectSequence::Element, "Korvastel.Effects") { type.Field("effect", &GUIEffectSequence::Element::effect); }
KORVASTEL_TYPE(GUIEffectSequence, "Korvastel.Effects") { type.Field("elements", &GUIEffectSequence::elements); }

} // namespace Korvastel::Effects
