#pragma once
#include "engine/sound/audio_clip.h"

namespace Korvastel::Test {

// A .wav file of 16 bits a sample.
inline std::string Wave(const std::vector<int16_t>& samples, int channels = 1, int rate = AudioClip::Rate) {
    std::string file;
    auto put = [&](uint32_t number, int bytes) { file.append(reinterpret_cast<const char*>(&number), static_cast<size_t>(bytes)); };
    auto size = static_cast<uint32_t>(samples.size() * 2), frame = static_cast<uint32_t>(channels * 2);
    file += "RIFF";
    put(size + 36, 4);
    file += "WAVEfmt ";
    put(16, 4), put(1, 2), put(static_cast<uint32_t>(channels), 2);
    put(static_cast<uint32_t>(rate), 4), put(static_cast<uint32_t>(rate) * frame, 4), put(frame, 2), put(16, 2);
    file += "data";
    put(size, 4);
    return file.append(reinterpret_cast<const char*>(samples.data()), size);
}

} // namespace Korvastel::Test
