#include "engine/math/color.h"
#include <charconv>

namespace Korvastel {

bool ParseColor(std::string_view text, Color& color) {
    if ((text.size() != 6 && text.size() != 8) || text.find_first_not_of("0123456789abcdefABCDEF") != std::string_view::npos) return false;
    float channels[4] = {0, 0, 0, 1};
    for (size_t i = 0; i < text.size(); i += 2) {
        unsigned value = 0;
        std::from_chars(text.data() + i, text.data() + i + 2, value, 16);
        channels[i / 2] = static_cast<float>(value) / 255.0f;
    }
    color = {channels[0], channels[1], channels[2], channels[3]};
    return true;
}

std::string ToHexText(const Color& color, bool withAlpha) {
    std::string text;
    auto add = [&](float channel) {
        int value = Truncate(channel * 255.0f) & 0xFF;
        text += "0123456789ABCDEF"[value >> 4];
        text += "0123456789ABCDEF"[value & 15];
    };
    add(color.r);
    add(color.g);
    add(color.b);
    if (withAlpha) add(color.a);
    return text;
}

} // namespace Korvastel
