#include "game/app/sound/audio_mute.h"
#include "engine/app/preferences.h"
#include "engine/types/type_builder.h"

namespace Korvastel::KX::Sound {

void AudioMute::Reload() {
    _mute = Preferences::GetInt(muteKey) > 0;
    MarkAsChanged();
}
void AudioMute::SetMute(bool mute) {
    if (mute == _mute) return;
    _mute = mute;
    Preferences::SetInt(muteKey, mute ? 1 : 0);
    MarkAsChanged();
}

void AudioMute::AddTempMute() {
    ++_tempMuteCounter;
    MarkAsChanged();
}
void AudioMute::RemoveTempMute() {
    if (_tempMuteCounter == 0) return;
    --_tempMuteCounter;
    MarkAsChanged();
}
void AudioMute::ClearTempMute() {
    if (std::exchange(_tempMuteCounter, 0) != 0) MarkAsChanged();
}

KORVASTEL_TYPE(AudioMute, "Korvastel.KX") { type.Property("mute", &AudioMute::mute); }

} // namespace Korvastel::KX::Sound
