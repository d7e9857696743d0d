#include "framework/core/common/hash_code.h"
#include "engine/value/utf8.h"

namespace Korvastel {

int32_t HashCode(std::string_view text) {
    uint32_t hashes[2] = {5381, 5381}; // of the UTF-16 code units at even and at odd places
    size_t place = 0;
    Utf8::ForEachUtf16(text.substr(0, text.find('\0')), [&](uint16_t unit) {
        uint32_t& hash = hashes[place++ % 2];
        hash = (hash * 33) ^ unit;
    });
    return static_cast<int32_t>(hashes[0] + hashes[1] * 1566083941);
}

} // namespace Korvastel
