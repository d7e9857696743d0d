#include "game/app/sound/sfx.h"
#include "engine/app/process_state.h"
#include "engine/scene/scene_object.h"
#include "engine/sound/audio_source.h"
#include "engine/time/clock.h"
#include "framework/core/collections/array_utils.h"
#include "game/app/sound/audio_mute.h"

namespace Korvastel {

using Utils::ArrayUtils;

static std::shared_ptr<KX::Sound::AudioMute> theMute;
static Ref<SfxQueue> theQueue;
static const ProcessReset resetSfx([] {
    theMute = nullptr;
    theQueue = nullptr;
});

static KX::Sound::AudioMute& Mute() {
    if (!theMute) {
        theMute = Make<KX::Sound::AudioMute>();
        theMute->muteKey = Sfx::EnabledKey;
        theMute->Reload();
    }
    return *theMute;
}
bool Sfx::mute() { return Mute().mute(); }
void Sfx::setMute(bool mute) { Mute().SetMute(mute); }
Event<>& Sfx::changed() { return Mute().changed(); }

void SfxMute::OnCreate() { _audioSource = sceneObject().Get<AudioSource>(); }
void SfxMute::OnSwitchOn() {
    WhileOn(Sfx::changed(), &SfxMute::Refresh);
    Refresh();
}
void SfxMute::Refresh() {
    if (_audioSource) _audioSource->mute = Sfx::mute();
}

void SfxUtils::PlayRandomClip(AudioSource& audioSource, const Clips& clips) {
    if (Sfx::mute() || clips.empty()) return;
    audioSource.Stop();
    audioSource.clip = ArrayUtils::RandomItem(clips);
    audioSource.Play();
}
void SfxUtils::PlayClipAtPoint(AudioClip* clip, Vector3 point) {
    if (!Sfx::mute()) PlayClipAtPoint(clip, point, 1);
}
void SfxUtils::PlayClipAtPoint(const Clips& clips, Vector3 point) { PlayClipAtPoint(ArrayUtils::RandomItem(clips), point); }
void SfxUtils::PlayClipAtPoint(AudioClip* clip, Vector3 point, float volume) { AudioSource::PlayAt(clip, point, volume); }

SfxQueue& SfxQueue::instance() {
    if (!theQueue) SceneObject::Create("SfxQueue").Add<SfxQueue>().sceneObject().SurviveLoads();
    return *theQueue;
}
void SfxQueue::OnCreate() {
    if (!theQueue) theQueue = this;
}
void SfxQueue::PlayClipAtPoint(const std::vector<AudioClip*>& clips, Vector3 point) { PlayClipAtPoint(ArrayUtils::RandomItem(clips), point); }

bool SfxQueue::CanPlay(AudioClip* clip) const {
    if (!clip) return false;
    auto last = _info.find(clip);
    return last == _info.end() || static_cast<float>(Time::now()) >= last->second + MinDelay;
}
void SfxQueue::Play(AudioClip* clip, Vector3 point) {
    if (Sfx::mute() || !CanPlay(clip)) return;
    _info[clip] = static_cast<float>(Time::now());
    AudioSource* source;
    if (_sources.empty() || static_cast<int32_t>(_sources.size()) < _size) {
        source = &CreateSource();
    } else {
        source = _sources.front();
        _sources.pop_front();
    }
    _sources.push_back(source);
    source->transform().setPosition(point);
    source->clip = clip;
    source->Play();
}
AudioSource& SfxQueue::CreateSource() {
    auto& object = SceneObject::Create("AudioSource", &sceneObject());
    auto& source = object.Add<AudioSource>();
    source.playOnEnable = false;
    source.spatialBlend = 0.8f;
    source.maxDistance = 1500;
    object.Add<SfxMute>();
    return source;
}

KORVASTEL_TYPE(SfxMute, "Korvastel.KX") {}
KORVASTEL_TYPE(SfxQueue, "Korvastel.KX") { type.Field("_size", &SfxQueue::_size); }

} // namespace Korvastel
