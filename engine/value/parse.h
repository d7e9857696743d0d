#pragma once
#include <cstdint>
#include <string_view>

namespace Korvastel {

enum class ParseResult : uint8_t { Ok, Wrong, TooLarge };

// Numbers as people and programs write them in every language: an optional sign, digits, for reals a decimal point and an exponent,
// white space around. A value that isn't Ok stays as it was.
template<class T> ParseResult ParseNumber(std::string_view text, T& value); // int32_t, int64_t, float or double
// "true" and "false" in any letter case.
bool ParseBool(std::string_view text, bool& value);

} // namespace Korvastel
