#include "engine/value/utf8.h"
#include <cstring>
#include <cwctype>
#include <locale.h>

namespace Korvastel::Utf8 {

char32_t Next(std::string_view text, size_t& at) {
    auto byte = [&](size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
    unsigned first = byte(at);
    size_t start = at++;
    if (first < 0x80) return first;
    int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4) return Replacement;
    char32_t c = first & (0x3Fu >> more);
    for (int i = 1; i <= more; ++i) {
        unsigned next = byte(start + static_cast<size_t>(i));
        if ((next & 0xC0) != 0x80) return Replacement;
        c = (c << 6) | (next & 0x3F);
    }
    constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    if (c < smallest[more] || c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) return Replacement;
    at = start + static_cast<size_t>(more) + 1;
    return c;
}

void Append(std::string& text, char32_t c) {
    if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) c = Replacement;
    auto add = [&](char32_t byte) { text += static_cast<char>(byte); };
    if (c < 0x80) {
        add(c);
    } else if (c < 0x800) {
        add(0xC0 | (c >> 6));
        add(0x80 | (c & 0x3F));
    } else {
        if (c < 0x10000) {
            add(0xE0 | (c >> 12));
        } else {
            add(0xF0 | (c >> 18));
            add(0x80 | ((c >> 12) & 0x3F));
        }
        add(0x80 | ((c >> 6) & 0x3F));
        add(0x80 | (c & 0x3F));
    }
}

size_t Length(std::string_view text) {
    size_t length = 0;
    for (size_t at = 0; at < text.size(); ++length) Next(text, at);
    return length;
}

std::u32string Decode(std::string_view text) {
    std::u32string result;
    result.reserve(text.size());
    for (size_t at = 0; at < text.size();) result += Next(text, at);
    return result;
}

std::string Encode(std::u32string_view codePoints) {
    std::string result;
    result.reserve(codePoints.size());
    for (char32_t c : codePoints) Append(result, c);
    return result;
}

std::string Repair(std::string_view text) {
    std::string result;
    result.reserve(text.size());
    for (size_t at = 0; at < text.size();) Append(result, Next(text, at));
    return result;
}

bool IsValid(std::string_view text) {
    size_t at = 0;
    while (at < text.size()) {
        uint64_t eight; // mostly plain ASCII: eight bytes at a time
        if (at + 8 <= text.size() && (std::memcpy(&eight, text.data() + at, 8), (eight & 0x8080808080808080u) == 0)) {
            at += 8;
            continue;
        }
        size_t before = at;
        if (Next(text, at) == Replacement && text.substr(before, 3) != "\xEF\xBF\xBD") return false;
    }
    return true;
}

static locale_t Everywhere() {
    static const locale_t locale = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return locale;
}
bool IsUpper(char32_t c) { return c < 0x80 ? c >= 'A' && c <= 'Z' : iswupper_l(static_cast<wint_t>(c), Everywhere()); }
bool IsLower(char32_t c) { return c < 0x80 ? c >= 'a' && c <= 'z' : iswlower_l(static_cast<wint_t>(c), Everywhere()); }
char32_t ToUpper(char32_t c) {
    if (c < 0x80) return IsLower(c) ? c - ('a' - 'A') : c;
    return static_cast<char32_t>(towupper_l(static_cast<wint_t>(c), Everywhere()));
}
char32_t ToLower(char32_t c) {
    if (c < 0x80) return IsUpper(c) ? c + ('a' - 'A') : c;
    return static_cast<char32_t>(towlower_l(static_cast<wint_t>(c), Everywhere()));
}

bool IsWhitespace(char32_t c) {
    if (c < 0x80) return c == ' ' || (c >= '\t' && c <= '\r');
    constexpr char32_t others[] = {0x85, 0xA0, 0x1680, 0x180E, 0x2028, 0x2029, 0x202F, 0x205F, 0x3000, 0xFEFF};
    return (c >= 0x2000 && c <= 0x200B) || std::find(std::begin(others), std::end(others), c) != std::end(others);
}

} // namespace Korvastel::Utf8
