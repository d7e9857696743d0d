#pragma once
#include "engine/content/asset.h"

namespace Korvastel {

// A sound, held ready for the mixer: .wav and .ogg files of any rate.
class AudioClip final : public Asset {
public:
    static constexpr int Rate = 48000; // samples a second and channel

    int channels = 1; // 1 or 2
    std::vector<int16_t> samples; // one channel after the other for each moment

    size_t moments() const { return samples.size() / static_cast<size_t>(channels); }
    float length() const { return static_cast<float>(moments()) / Rate; } // seconds
};

} // namespace Korvastel
