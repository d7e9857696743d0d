#include "game/battle/audio/battle_audio.h"
#include "engine/app/log.h"
#include "engine/sound/audio_source.h"
#include "game/app/sound/music_controller.h"
#include "game/app/sound/sound_controller.h"

namespace Korvastel::KX::Battle::Audio {

void BattleAudio::InitializeBattle(BattleSession&) {
    constexpr float musicVolume = 0.2f;
    auto* music = AppComponentRegistry::Get<Sound::MusicController>();
    if (!music) return;
    music->StopMusic();
    music->PlayMusic(musicClip.get(), musicVolume);
}

void BattleAudio::PlaySfx(Vector3, AudioClip* clip, float volume) {
    if (!clip) return Log::Warning("No clip");
    auto* sounds = AppComponentRegistry::Get<Sound::SoundController>();
    if (audioSource && !(sounds && sounds->mute().mute())) audioSource->PlayOnce(clip, volume);
}

void SfxBattleEvent::Start() {
    if (auto* audio = AppComponentRegistry::Get<BattleAudio>()) audio->PlaySfx(point, clip, volume);
}

KORVASTEL_TYPE(BattleAudio, "Korvastel.KX") {
    type.Field("musicClip", &BattleAudio::musicClip);
    type.Field("audioSource", &BattleAudio::audioSource).NotNull();
}

} // namespace Korvastel::KX::Battle::Audio
