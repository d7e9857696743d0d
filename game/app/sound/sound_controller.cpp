#include "game/app/sound/sound_controller.h"

namespace Korvastel::KX::Sound {

void SoundController::OnSwitchOn() {
    BaseAppComponent::OnSwitchOn();
    _mute->muteKey = muteKey;
    _mute->Reload();
    _mute->changed().Add({this, &SoundController::MarkAsChanged});
    MarkAsChanged();
}
void SoundController::OnSwitchOff() {
    BaseAppComponent::OnSwitchOff();
    _mute->changed().Remove({this, &SoundController::MarkAsChanged});
}

KORVASTEL_TYPE(SoundController, "Korvastel.KX") {
    type.Field("_muteKey", &SoundController::muteKey).NotEmpty();
    type.Property("mute", &SoundController::mute);
}

} // namespace Korvastel::KX::Sound
