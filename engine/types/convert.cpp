#include "engine/types/convert.h"
#include "engine/types/types.h"
#include "engine/value/parse.h"
#include <limits>

namespace Korvastel {

void ThrowInvalidConversion(const Value& value, const std::type_info& to) {
    throw InvalidConversion("Can't convert " + std::string(KindName(value.kind())) + " to " + Types::NameOf(to) + ".");
}

template<class T> static T Parse(const std::string& text) {
    T value{};
    bool real = std::floating_point<T>;
    std::string digits = text;
    if (real) std::erase(digits, ','); // group separators
    switch (ParseNumber(digits, value)) {
    case ParseResult::Ok: return value;
    case ParseResult::Wrong: throw FormatError("\"" + text + (real ? "\" is not a number." : "\" is not a whole number."));
    case ParseResult::TooLarge: break;
    }
    throw OverflowError("\"" + text + "\" is too large.");
}

template<std::integral T> static T RoundReal(double value) {
    double rounded = RoundHalfEven(value);
    constexpr double low = static_cast<double>(std::numeric_limits<T>::min());
    if (!(rounded >= low && rounded < -low)) throw OverflowError(ToText(value) + " is too large for a whole number.");
    return static_cast<T>(rounded);
}

template<class T> static T ConvertNumber(const Value& value) {
    auto from = [](auto source) -> T {
        using S = decltype(source);
        if constexpr (std::is_same_v<T, bool>) return source != 0;
        else if constexpr (std::is_integral_v<T> && std::is_floating_point_v<S>) return RoundReal<T>(source);
        else if constexpr (std::is_same_v<T, int32_t> && std::is_same_v<S, int64_t>) {
            if (source != static_cast<int32_t>(source)) throw OverflowError(std::to_string(source) + " is too large for a whole number of 32 bits.");
            return static_cast<T>(source);
        } else return static_cast<T>(source);
    };
    switch (value.kind()) {
    case Value::Kind::None: return T();
    case Value::Kind::Bool: return from(static_cast<int32_t>(*value.If<bool>()));
    case Value::Kind::Int32: return from(*value.If<int32_t>());
    case Value::Kind::Int64: return from(*value.If<int64_t>());
    case Value::Kind::Float: return from(*value.If<float>());
    case Value::Kind::Double: return from(*value.If<double>());
    case Value::Kind::Text: {
        auto& text = *value.If<std::string>();
        if constexpr (std::is_same_v<T, bool>) {
            bool result = false;
            if (!ParseBool(text, result)) throw FormatError("\"" + text + "\" is neither true nor false.");
            return result;
        } else {
            return Parse<T>(text);
        }
    }
    default: ThrowInvalidConversion(value, typeid(T));
    }
}

template<> bool Conversion<bool>::Convert(const Value& value) { return ConvertNumber<bool>(value); }
template<> int32_t Conversion<int32_t>::Convert(const Value& value) { return ConvertNumber<int32_t>(value); }
template<> int64_t Conversion<int64_t>::Convert(const Value& value) { return ConvertNumber<int64_t>(value); }
template<> float Conversion<float>::Convert(const Value& value) { return ConvertNumber<float>(value); }
template<> double Conversion<double>::Convert(const Value& value) { return ConvertNumber<double>(value); }
template<> std::string Conversion<std::string>::Convert(const Value& value) {
    if (!value.isNone() && value.kind() != Value::Kind::Bool && !value.isNumber()) ThrowInvalidConversion(value, typeid(std::string));
    return ToText(value);
}

template<class T> static T OnlyNone(const Value& value) {
    if (!value.isNone()) ThrowInvalidConversion(value, typeid(T));
    return T();
}
template<> TimeSpan Conversion<TimeSpan>::Convert(const Value& value) { return OnlyNone<TimeSpan>(value); }
template<> DateTime Conversion<DateTime>::Convert(const Value& value) { return OnlyNone<DateTime>(value); }
template<> Color Conversion<Color>::Convert(const Value& value) { return OnlyNone<Color>(value); }
template<> Rect Conversion<Rect>::Convert(const Value& value) { return OnlyNone<Rect>(value); }
template<> Vector2 Conversion<Vector2>::Convert(const Value& value) { return OnlyNone<Vector2>(value); }
template<> Vector3 Conversion<Vector3>::Convert(const Value& value) { return OnlyNone<Vector3>(value); }
template<> HashPtr Conversion<HashPtr>::Convert(const Value& value) { return OnlyNone<HashPtr>(value); }
template<> ListPtr Conversion<ListPtr>::Convert(const Value& value) { return OnlyNone<ListPtr>(value); }

} // namespace Korvastel
