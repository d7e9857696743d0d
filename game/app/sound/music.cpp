#include "game/app/sound/music.h"
#include "engine/app/process_state.h"
#include "engine/scene/scene_object.h"
#include "engine/sound/audio_source.h"
#include "engine/time/clock.h"
#include "framework/core/collections/array_utils.h"

namespace Korvastel {

static Ref<Music> theInstance;
static bool isMute = false;
static const ProcessReset resetMusic([] {
    theInstance = nullptr;
    isMute = false;
});

Music& Music::instance() {
    if (!theInstance) SceneObject::Create("Music").Add<Music>();
    return *theInstance;
}
bool Music::mute() { return isMute; }
void Music::setMute(bool mute) {
    if (mute == isMute) return;
    isMute = mute;
    if (theInstance) theInstance->UpdateMusicVolume();
}

void Music::OnCreate() {
    if (theInstance) return Destroy();
    theInstance = this;
    _currentAudio = CreateSource();
    _prevAudio = CreateSource();
}
AudioSource* Music::CreateSource() {
    auto& source = SceneObject::Create("Audio", &sceneObject()).Add<AudioSource>();
    source.loop = true;
    source.playOnEnable = false;
    source.volume = 0;
    return &source;
}

void Music::ChangeCurrentClip(AudioClip* clip, const std::string& musicTag, float volume) {
    if (_currentAudio->clip == clip || (!_currentTag.empty() && _currentTag == musicTag)) return;
    _currentTag = musicTag;
    _volume = volume;
    std::swap(_currentAudio, _prevAudio);
    _currentAudio->clip = clip;
    _currentAudio->Play();
    UpdateMusicVolume();
}
void Music::UpdateMusicVolume() {
    ChangeData data{_prevAudio->volume, 0, 0, std::min(_volume, volume())};
    if (isMute) data.currentStart = _currentAudio->volume;
    StopAllRoutines();
    StartRoutine(ChangeVolume(data));
}
Routine Music::ChangeVolume(ChangeData data) {
    double start = Time::unscaledNow();
    for (double t = 0; t < 1; t = (Time::unscaledNow() - start) / changeVolumeTime) {
        _prevAudio->volume = Lerp(data.prevStart, data.prevFinish, static_cast<float>(t));
        _currentAudio->volume = Lerp(data.currentStart, data.currentFinish, static_cast<float>(t));
        co_await NextFrame();
    }
    _prevAudio->volume = data.prevFinish;
    _prevAudio->Stop();
    _currentAudio->volume = data.currentFinish;
}

void MusicStart::Play() { Music::ChangeMusic(Utils::ArrayUtils::RandomItem(musicList), musicTag, volume); }
void MusicStart::OnFirstFrame() {
    if (autoStart) Play();
}

KORVASTEL_TYPE(Music, "Korvastel.KX") {}
KORVASTEL_TYPE(MusicStart, "Korvastel.KX") {
    type.Field("autoStart", &MusicStart::autoStart);
    type.Field("musicList", &MusicStart::musicList);
    type.Field("musicTag", &MusicStart::musicTag);
    type.Field("volume", &MusicStart::volume);
    type.Method("Play", &MusicStart::Play);
}

} // namespace Korvastel
