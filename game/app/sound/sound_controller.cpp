#include "game/app/sound/sound_controller.h"

namespace Korvastel::KX::Sound {

void SoundController::OnSwitchOn() {
    BaseAppComponent::OnSwitchOn();
    _mute->muteKey = muteKey;
    _mute->Reload();
    WhileOn(_mute->changed(), &SoundController::MarkAsChanged);
    MarkAsChanged();
}

KORVASTEL_TYPE(SoundController, "Korvastel.KX") {
    type.Field("_muteKey", &SoundController::muteKey).NotEmpty();
    type.Property("mute", &SoundController::mute);
}

} // namespace Korvastel::KX::Sound
