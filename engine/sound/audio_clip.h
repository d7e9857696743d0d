#pragma once
#include "engine/content/asset.h"

namespace Korvastel {

// A sound, held ready for the mixer: .wav and .ogg files of any rate.
class AudioClip final : public Asset {
public:
    static constexpr int Rate = 48000; // samples a second and channel

    int channels = 1; // 1 or 2
    std::vector<int16_t> samples; // one channel after the other for each moment
    // Music stays as its .ogg file has it: a track of three minutes would take 35 MB, and its unpacking several frames.
    static constexpr size_t LongestUnpacked = 10 * Rate; // moments
    std::string packed; // in place of the samples; each voice unpacks its own
    size_t packedMoments = 0;

    size_t moments() const { return packed.empty() ? samples.size() / static_cast<size_t>(channels) : packedMoments; }
    float length() const { return static_cast<float>(moments()) / Rate; } // seconds
    // The same sound, faster and so higher, or slower. Packed ones stay as they are.
    std::shared_ptr<AudioClip> AtSpeed(float speed) const;
};

} // namespace Korvastel
