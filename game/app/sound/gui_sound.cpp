#include "game/app/sound/gui_sound.h"
#include "engine/ui/selectable.h"

namespace Korvastel::KX::Sound {

void GUISound::OnSwitchOn() {
    BaseAppComponent::OnSwitchOn();
    _sfxPlayer = &sceneObject().GetOrAdd<SfxPlayer>();
    _sfxPlayer->setScheme(scheme);
    sceneObject().GetOrAdd<SfxPlayerMute>();
    WhileOn(Button::anyClicked(), &GUISound::HandleClick);
}
void GUISound::HandleClick(Button& button) {
    auto* own = button.sceneObject().Get<SfxButtonClick>();
    PlaySfx(own ? own->trigger : "Click");
}
void GUISound::PlaySfx(const std::string& trigger) {
    if (_sfxPlayer) _sfxPlayer->SetTrigger(trigger);
}

void SfxButtonClick::Play() {
    if (auto* sound = AppComponentRegistry::Get<GUISound>()) sound->PlaySfx(trigger);
}

KORVASTEL_TYPE(GUISound, "Korvastel.KX") {
    type.Field("_scheme", &GUISound::scheme).NotNull();
    type.Method("PlaySfx", &GUISound::PlaySfx);
}
KORVASTEL_TYPE(SfxButtonClick, "Korvastel.KX") {
    type.Field("trigger", &SfxButtonClick::trigger);
    type.Method("Play", &SfxButtonClick::Play);
}

} // namespace Korvastel::KX::Sound
