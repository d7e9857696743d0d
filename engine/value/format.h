#pragma once
#include "engine/value/value.h"
#include <initializer_list>
#include <span>

namespace Korvastel {

// Fills "{0}", "{0,5}", "{0:00}", "{0:D3}", "{0:0.00}", "{0:0.##}", "{0:X8}" and doubled braces with the arguments, always
// with a point as decimal separator. A format that is broken, or asks for an argument that isn't there, is shown as it
// stands: authored texts and log lines never throw.
std::string FormatText(std::string_view format, std::span<const Value> arguments);

// The same for whoever wants to tell what is wrong: false for such a format.
bool TryFormatText(std::string_view format, std::span<const Value> arguments, std::string& result);

template<class... Args> std::string Format(std::string_view format, const Args&... arguments) {
    const Value values[] = {Value(arguments)..., Value()};
    return FormatText(format, std::span(values, sizeof...(Args)));
}

// One value by one format ("0.00", "D3", "yyyy-MM-dd"), as after the colon above.
std::string FormatValue(const Value& value, std::string_view format);

} // namespace Korvastel
