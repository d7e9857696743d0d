#include "framework/core/maths/color_utils.h"
#include "engine/app/log.h"

namespace Korvastel::Utils {

bool ColorUtils::TryParse(std::string_view text, Color& color) {
    color = Color::White();
    return ParseColor(text, color);
}

Color ColorUtils::StringToColor(std::string_view text) {
    Color color = Color::White();
    float* channels[] = {&color.r, &color.g, &color.b, &color.a};
    for (size_t i = 0; i < (text.size() < 8 ? 3 : 4); ++i) {
        if (text.size() < i * 2 + 2) {
            Log::Warning("\"{0}\" is too short for a colour; the missing channels are 1.", text);
            break;
        }
        *channels[i] = static_cast<float>(16 * HexToDecimal(text[i * 2]) + HexToDecimal(text[i * 2 + 1])) / 255.0f;
    }
    return color;
}

int ColorUtils::HexToDecimal(char digit) {
    if (digit >= '0' && digit <= '9') return digit - '0';
    if (digit >= 'A' && digit <= 'F') return digit - 'A' + 10;
    if (digit >= 'a' && digit <= 'f') return digit - 'a' + 10;
    return 15;
}

} // namespace Korvastel::Utils
