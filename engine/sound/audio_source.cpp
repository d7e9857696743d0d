#include "engine/sound/audio_source.h"
#include "engine/scene/transform.h"
#include "engine/sound/audio_listener.h"
#include "engine/time/frame.h"

namespace Korvastel {

static std::vector<AudioSource*> sources; // that are on

static Loudness operator*(Loudness loudness, float part) {
    part = part > 0 ? std::min(part, 1.0f) : 0;
    return {loudness.left * part, loudness.right * part};
}

Loudness AudioSource::LoudnessAt(float part) const {
    return AudioListener::Hear(transform().position(), spatialBlend, maxDistance) * (mute ? 0 : volume * part);
}

void AudioSource::Play() {
    if (_voice) _voice->Stop();
    _voice = isOn() && clip ? Mixer::Play(Korvastel::Share(*clip), loop, LoudnessAt(1)) : nullptr;
}
void AudioSource::PlayOnce(AudioClip* once, float part, float speed) {
    if (isOn() && once) _once.push_back({Mixer::Play(Korvastel::Share(*once), false, LoudnessAt(part), speed), part});
}
void AudioSource::PlayAt(AudioClip* clip, Vector3 point, float volume) {
    if (clip) Mixer::Play(Korvastel::Share(*clip), false, AudioListener::Hear(point, 1, DefaultDistance) * volume);
}
void AudioSource::Stop() {
    if (_voice) _voice->Stop();
    _voice = nullptr;
    for (auto& once : _once) once.voice->Stop();
    _once.clear();
}
bool AudioSource::isPlaying() const { return _voice && _voice->isPlaying() && _voice->clip() == clip.get(); }

void AudioSource::Update() {
    if (_voice && _voice->clip() != clip.get()) {
        _voice->Stop();
        _voice = nullptr;
    }
    if (_voice) _voice->Set(loop, LoudnessAt(1));
    std::erase_if(_once, [](const Once& once) { return !once.voice->isPlaying(); });
    for (auto& once : _once) once.voice->Set(false, LoudnessAt(once.volume));
}

void AudioSource::OnSwitchOn() {
    sources.push_back(this);
    if (playOnEnable) Play();
}
void AudioSource::OnSwitchOff() {
    std::erase(sources, this);
    Stop();
}

static const FrameHook audioSourceHook(FrameStage::Voices, [] {
    for (auto* source : sources) source->Update();
});

KORVASTEL_TYPE(AudioSource, "Korvastel.Engine") {
    type.Field("clip", &AudioSource::clip);
    type.Field("loop", &AudioSource::loop);
    type.Field("playOnEnable", &AudioSource::playOnEnable);
    type.Field("mute", &AudioSource::mute);
    type.Field("volume", &AudioSource::volume);
    type.Field("spatialBlend", &AudioSource::spatialBlend);
    type.Field("maxDistance", &AudioSource::maxDistance);
    type.Property("clip", &AudioSource::clip);
    type.Property("loop", &AudioSource::loop);
    type.Property("mute", &AudioSource::mute);
    type.Property("volume", &AudioSource::volume);
    type.Property("isPlaying", &AudioSource::isPlaying);
    type.Method("Play", &AudioSource::Play);
    type.Method("Stop", &AudioSource::Stop);
}

} // namespace Korvastel
