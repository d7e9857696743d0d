#include "engine/sound/audio_clip.h"
#include "engine/app/log.h"
#include "engine/content/resources.h"
#include "engine/sound/packed_sound.h"
#include <SDL2/SDL_audio.h>

namespace Korvastel {

std::shared_ptr<AudioClip> AudioClip::AtSpeed(float speed) const {
    auto other = Make<AudioClip>();
    other->channels = channels;
    other->packed = packed;
    other->packedMoments = packedMoments;
    auto step = static_cast<size_t>(channels);
    other->samples.reserve(static_cast<size_t>(static_cast<float>(samples.size()) / speed) + step);
    for (double at = 0; (static_cast<size_t>(at) + 2) * step <= samples.size(); at += speed) {
        size_t from = static_cast<size_t>(at) * step;
        auto part = static_cast<float>(at - std::floor(at));
        for (size_t i = from; i < from + step; ++i) other->samples.push_back(static_cast<int16_t>(Lerp(samples[i], samples[i + step], part)));
    }
    return other;
}

// Brings samples of any kind to the mixer's.
static void AddClip(SDL_AudioFormat format, int channels, int rate, const void* samples, size_t size, std::vector<ObjectPtr>& assets) {
    auto clip = Make<AudioClip>();
    clip->channels = channels == 1 ? 1 : 2;
    SDL_AudioCVT conversion;
    if (SDL_BuildAudioCVT(&conversion, format, static_cast<Uint8>(channels), rate, AUDIO_S16SYS, static_cast<Uint8>(clip->channels), AudioClip::Rate) < 0)
        throw std::runtime_error(SDL_GetError());
    std::vector<Uint8> buffer(size * static_cast<size_t>(conversion.len_mult)); // it works in place and needs room
    if (size) std::memcpy(buffer.data(), samples, size);
    conversion.buf = buffer.data();
    conversion.len = conversion.len_cvt = static_cast<int>(size);
    if (conversion.needed && SDL_ConvertAudio(&conversion) < 0) throw std::runtime_error(SDL_GetError());
    clip->samples.resize(static_cast<size_t>(conversion.len_cvt) / sizeof(int16_t));
    if (clip->samples.empty()) throw std::runtime_error("it holds no sound");
    std::memcpy(clip->samples.data(), buffer.data(), clip->samples.size() * sizeof(int16_t));
    assets.push_back(clip);
}

static void ImportWave(const std::string&, const std::string& content, std::vector<ObjectPtr>& assets) {
    SDL_AudioSpec spec;
    Uint8* buffer = nullptr;
    Uint32 size = 0;
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(content.data(), static_cast<int>(content.size())), 1, &spec, &buffer, &size)) throw std::runtime_error(SDL_GetError());
    std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> samples(buffer, &SDL_FreeWAV);
    AddClip(spec.format, spec.channels, spec.freq, samples.get(), size, assets);
}

static void ImportVorbis(const std::string&, const std::string& content, std::vector<ObjectPtr>& assets) {
    PackedSound sound(content);
    auto clip = Make<AudioClip>();
    clip->channels = sound.channels();
    if (sound.moments() > AudioClip::LongestUnpacked) {
        clip->packed = content;
        clip->packedMoments = sound.moments();
    } else {
        clip->samples.resize(sound.moments() * static_cast<size_t>(sound.channels()));
        sound.Read(clip->samples.data(), sound.moments());
    }
    assets.push_back(clip);
}

static const AssetImporter waves(".wav", &ImportWave), vorbis(".ogg", &ImportVorbis);

KORVASTEL_TYPE(AudioClip, "Korvastel.Engine") { type.Property("length", &AudioClip::length); }

} // namespace Korvastel
