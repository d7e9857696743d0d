#include "game/app/sound/sfx_scheme.h"
#include "framework/core/text/string_utils.h"
#include "game/app/logging/debug_utils.h"

namespace Korvastel::KX::Sound {

std::shared_ptr<ISfxTrigger> SfxScheme::GetClip(const std::string& trigger) const {
    for (auto& known : triggers)
        if (Utils::StringUtils::Equal(known.name, trigger, true)) return Make<SfxSchemeTrigger>(known.layer, known.volume, known.clips);
    return nullptr;
}
void SfxScheme::OnLoaded() {
    constexpr const char* mistake = "{0}: The sound {1} has the layer {2}, but there are {3} layers. It stays silent.";
    for (auto& trigger : triggers)
        if (trigger.layer < 0 || trigger.layer >= layers) DebugUtils::LogFormat(DebugLevel::Error, mistake, resourcePath, trigger.name, trigger.layer, layers);
}

std::shared_ptr<ISfxTrigger> SfxOverrideScheme::GetClip(const std::string& trigger) const {
    auto base = scheme ? scheme->GetClip(trigger) : nullptr;
    if (!base) return nullptr;
    for (auto& other : overrides)
        if (other.name == trigger) return Make<SfxSchemeTrigger>(base->layer(), base->volume(), other.clips);
    return base;
}

KORVASTEL_TYPE(SfxScheme::SfxLayerTrigger, "Korvastel.KX") {
    type.Field("layer", &SfxScheme::SfxLayerTrigger::layer);
    type.Field("name", &SfxScheme::SfxLayerTrigger::name).NotEmpty();
    type.Field("volume", &SfxScheme::SfxLayerTrigger::volume);
    type.Field("clips", &SfxScheme::SfxLayerTrigger::clips);
}
KORVASTEL_TYPE(SfxScheme, "Korvastel.KX") {
    type.Field("layerCount", &SfxScheme::layers);
    type.Field("triggers", &SfxScheme::triggers);
}
KORVASTEL_TYPE(SfxOverrideScheme::TriggerOverride, "Korvastel.KX") {
    type.Field("name", &SfxOverrideScheme::TriggerOverride::name).NotEmpty();
    type.Field("clips", &SfxOverrideScheme::TriggerOverride::clips);
}
KORVASTEL_TYPE(SfxOverrideScheme, "Korvastel.KX") {
    type.Field("scheme", &SfxOverrideScheme::scheme).NotNull();
    type.Field("overrides", &SfxOverrideScheme::overrides);
}
KORVASTEL_TYPE(AudioClipReference, "Korvastel.KX") {
    type.Field("clip", &AudioClipReference::clip).NotNull();
    type.Field("volume", &AudioClipReference::volume);
}

} // namespace Korvastel::KX::Sound
