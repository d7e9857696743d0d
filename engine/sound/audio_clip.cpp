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

// Compares the checksum of each page: the library trusts what it reads, and a damaged file would end the program.
static bool IsWholeOgg(std::string_view file) {
    static constexpr auto table = [] {
        std::array<uint32_t, 256> sums{};
        for (uint32_t i = 0; i < 256; ++i) {
            sums[i] = i << 24;
            for (int bit = 0; bit < 8; ++bit) sums[i] = sums[i] << 1 ^ (sums[i] >> 31 ? 0x04C11DB7u : 0);
        }
        return sums;
    }();
    constexpr size_t Sum = 22, Count = 26; // places in a page: of its checksum, and of the number of pieces, whose lengths follow
    while (!file.empty()) {
        auto byte = [&](size_t at) { return at < file.size() ? static_cast<uint8_t>(file[at]) : 0u; };
        size_t size = Count + 1 + byte(Count);
        for (size_t at = Count + 1, end = size; at < end; ++at) size += byte(at);
        if (!file.starts_with("OggS") || size > file.size()) return false;
        uint32_t sum = 0;
        for (size_t at = 0; at < size; ++at) sum = sum << 8 ^ table[sum >> 24 ^ (at >= Sum && at < Sum + 4 ? 0 : byte(at))];
        if (sum != (byte(Sum) | byte(Sum + 1) << 8 | byte(Sum + 2) << 16 | byte(Sum + 3) << 24)) return false;
        file.remove_prefix(size);
    }
    return true;
}

static void ImportVorbis(const std::string&, const std::string& content, std::vector<ObjectPtr>& assets) {
    if (!IsWholeOgg(content)) throw std::runtime_error("it is no Ogg sound, or damaged");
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
