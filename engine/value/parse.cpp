#include "engine/value/parse.h"
#include <charconv>
#include <cstdlib>
#include <locale.h>

namespace Korvastel {

static std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view space = " \t\r\n\f\v";
    size_t first = text.find_first_not_of(space);
    return first == std::string_view::npos ? std::string_view() : text.substr(first, text.find_last_not_of(space) - first + 1);
}

template<class T> ParseResult ParseNumber(std::string_view text, T& value) {
    text = Trimmed(text);
    if (text.starts_with('+')) {
        text.remove_prefix(1);
        if (text.starts_with('+') || text.starts_with('-')) return ParseResult::Wrong;
    }
    if (text.empty() || text.find_first_not_of("0123456789.eE+-") != std::string_view::npos) return ParseResult::Wrong; // no "inf", no "nan"
    T parsed = 0;
    size_t length = 0;
    bool tooLarge = false;
    if constexpr (std::integral<T>) {
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), parsed);
        length = static_cast<size_t>(end - text.data());
        tooLarge = error == std::errc::result_out_of_range;
    } else { // phones have no std::from_chars for reals
        static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
        std::string terminated(text);
        char* end = nullptr;
        if constexpr (std::same_as<T, float>) parsed = strtof_l(terminated.c_str(), &end, plain);
        else parsed = strtod_l(terminated.c_str(), &end, plain);
        length = static_cast<size_t>(end - terminated.c_str());
        tooLarge = std::isinf(parsed);
    }
    if (length != text.size()) return ParseResult::Wrong;
    if (tooLarge) return ParseResult::TooLarge;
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
