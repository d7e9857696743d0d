#pragma once
#include <array>
#include <cstdint>
#include <string>

struct stb_vorbis;
struct _SDL_AudioStream;

namespace Korvastel {

// Unpacks an .ogg sound piece by piece, at the mixer's rate. After its end it begins anew, without a seam.
class PackedSound {
public:
    // The file's content has to outlive it. Throws when that is no such sound. At another speed it is higher or lower.
    explicit PackedSound(const std::string& content, float speed = 1);
    ~PackedSound();
    PackedSound(const PackedSound&) = delete;
    PackedSound& operator=(const PackedSound&) = delete;

    void Read(int16_t* samples, size_t moments); // the next ones
private:
    void JoinToEnd(int16_t* beginning, int moments);

    stb_vorbis* _file;
    _SDL_AudioStream* _converter;
    int _channels; // 1 or 2
    std::array<int16_t, 2> _last{}; // unpacked moment
};

} // namespace Korvastel
