#include "engine/value/parse.h"
#include <charconv>

namespace Korvastel {

static std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view space = " \t\r\n\f\v";
    size_t first = text.find_first_not_of(space);
    return first == std::string_view::npos ? std::string_view() : text.substr(first, text.find_last_not_of(space) - first + 1);
}

template<class T> ParseResult ParseNumber(std::string_view text, T& value) {
    text = Trimmed(text);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    if (text.find_first_not_of("0123456789.eE+-") != std::string_view::npos) return ParseResult::Wrong; // no "inf", no "nan"
    T parsed = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), parsed);
    if (error == std::errc::invalid_argument || end != text.data() + text.size()) return ParseResult::Wrong;
    bool tooSmall = text.find("e-") != std::string_view::npos || text.find("E-") != std::string_view::npos; // to tell from 0
    if (error != std::errc() && !tooSmall) return ParseResult::TooLarge;
    value = parsed;
    return ParseResult::Ok;
}
template ParseResult ParseNumber(std::string_view, int32_t&);
template ParseResult ParseNumber(std::string_view, int64_t&);
template ParseResult ParseNumber(std::string_view, float&);
template ParseResult ParseNumber(std::string_view, double&);

bool ParseBool(std::string_view text, bool& value) {
    text = Trimmed(text);
    auto is = [&](std::string_view word) {
        return std::equal(text.begin(), text.end(), word.begin(), word.end(), [](char a, char b) { return (a | 32) == b; });
    };
    if (!is("true") && !is("false")) return false;
    value = is("true");
    return true;
}

} // namespace Korvastel
