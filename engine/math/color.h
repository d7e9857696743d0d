#pragma once
#include "engine/math/rounding.h"
#include <string>
#include <string_view>

namespace Korvastel {

// Channels from 0 to 1, not premultiplied.
struct Color {
    float r = 0, g = 0, b = 0, a = 0;

    constexpr Color() = default;
    constexpr Color(float r_, float g_, float b_, float a_ = 1) : r(r_), g(g_), b(b_), a(a_) {}
    static constexpr Color White() { return {1, 1, 1, 1}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
    static constexpr Color Clear() { return {}; }

    constexpr bool operator==(const Color&) const = default;
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    constexpr Color operator+(Color o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
};
constexpr Color LerpUnclamped(Color a, Color b, float t) { return a * (1 - t) + b * t; }
constexpr Color Lerp(Color a, Color b, float t) { return LerpUnclamped(a, b, Clamp01(t)); }

// Six or eight hexadecimal digits, RRGGBB or RRGGBBAA.
bool ParseColor(std::string_view text, Color& color);
// Six upper-case digits, eight with alpha. A channel beyond 0 to 1 wraps.
std::string ToHexText(const Color& color, bool withAlpha = false);

// Eight bits a channel, as vertices and pixels hold it.
struct Color32 {
    uint8_t r = 0, g = 0, b = 0, a = 0;

    constexpr Color32() = default;
    constexpr Color32(uint8_t r_, uint8_t g_, uint8_t b_, uint8_t a_ = 255) : r(r_), g(g_), b(b_), a(a_) {}
    constexpr Color32(Color c) : r(Channel(c.r)), g(Channel(c.g)), b(Channel(c.b)), a(Channel(c.a)) {}
    constexpr operator Color() const { return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f}; }
    constexpr bool operator==(const Color32&) const = default;
private:
    static constexpr uint8_t Channel(float f) { return f > 0 ? static_cast<uint8_t>(Clamp(f, 0.0f, 1.0f) * 255.0f + 0.5f) : 0; } // 0 for NaN
};

} // namespace Korvastel
