#include "framework/ui/binding_forms/effects/effect.h"
#include "engine/app/log.h"

namespace Korvastel::Effects {

bool GUIEffectBase::CheckInitialization() {
    if (!_initialized) _initialized = Initialize();
    if (!_initialized) Log::Write(Log::Level::Warning, "Not initialized", this);
    return _initialized;
}

void GUIEffectBase::SetNormalizedTime(bool forward, float time, bool free) {
    if (!CheckInitialization()) return;
    _normalizedTime = ScriptableEffectUtils::GetEffectTime(forward, free ? time : Clamp01(time));
    SetNormalizedTime(GetCurveNormalizedTime(_normalizedTime));
}

KORVASTEL_TYPE(IScriptableEffect, "Korvastel.Effects") {
    type.Property("length", &IScriptableEffect::length);
    type.Property("normalizedTime", &IScriptableEffect::normalizedTime, &IScriptableEffect::setNormalizedTime);
}
KORVASTEL_TYPE(GUIEffectBase, "Korvastel.Effects") {
    type.Field("curve", &GUIEffectBase::curve);
    type.Property("progress", &GUIEffectBase::normalizedTime, &GUIEffectBase::setNormalizedTime);
    type.Property("initialized", &GUIEffectBase::initialized);
}
KORVASTEL_TYPE(GUIEffect, "Korvastel.Effects") {
    type.Field("defaultTime", &GUIEffect::defaultTime);
    type.Property("defaultTime", &GUIEffect::defaultTime);
    type.Property("progressUnclamped", &GUIEffect::progressUnclamped, &GUIEffect::setProgressUnclamped);
}

} // namespace Korvastel::Effects
