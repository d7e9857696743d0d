#include "engine/value/value.h"
#include "engine/value/json.h"
#include <charconv>

namespace Korvastel {

Value::Value(const Value& other) = default;
Value::Value(Value&& other) noexcept = default;
Value& Value::operator=(const Value& other) = default;
Value& Value::operator=(Value&& other) noexcept = default;
Value::~Value() = default;

Value::Value(std::string value) : _data(std::move(value)) {}
Value::Value(const char* value) {
    if (value) _data = std::string(value);
}
Value::Value(Korvastel::List value) : _data(std::make_shared<Korvastel::List>(std::move(value))) {}
Value::Value(ListPtr value) {
    if (value) _data = std::move(value);
}
Value::Value(HashPtr value) {
    if (value) _data = std::move(value);
}
void Value::SetObject(ObjectPtr object) { _data = std::move(object); }

Json::Hash* Value::hash() const {
    auto* pointer = If<HashPtr>();
    return pointer ? pointer->get() : nullptr;
}
List* Value::list() const {
    auto* pointer = If<ListPtr>();
    return pointer ? pointer->get() : nullptr;
}
Object* Value::object() const {
    auto* pointer = If<ObjectPtr>();
    return pointer ? pointer->get() : nullptr;
}

static double NumberOf(const Value& value) {
    switch (value.kind()) {
    case Value::Kind::Int32: return *value.If<int32_t>();
    case Value::Kind::Int64: return static_cast<double>(*value.If<int64_t>());
    case Value::Kind::Float: return *value.If<float>();
    case Value::Kind::Double: return *value.If<double>();
    default: return 0;
    }
}
static int64_t IntegerOf(const Value& value) {
    auto* narrow = value.If<int32_t>();
    return narrow ? *narrow : *value.If<int64_t>();
}

bool Value::operator==(const Value& other) const {
    if (kind() == other.kind()) return _data == other._data;
    if (!isNumber() || !other.isNumber()) return false;
    bool whole = kind() <= Kind::Int64 && other.kind() <= Kind::Int64;
    return whole ? IntegerOf(*this) == IntegerOf(other) : NumberOf(*this) == NumberOf(other);
}

// The digits of the C library's %.nG, whatever the locale.
template<class T> static void AppendGeneral(std::string& text, T value, int digits) {
    if (value == 0 || std::isnan(value)) { // without their sign, which differs between processors
        text += value == 0 ? "0" : "nan";
        return;
    }
    char buffer[40];
    char* end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::general, digits).ptr;
    for (char* c = buffer; c != end; ++c)
        if (*c == 'e') *c = 'E';
    text.append(buffer, end);
}
void AppendNumber(std::string& text, float value) { AppendGeneral(text, value, 7); }
void AppendNumber(std::string& text, double value) { AppendGeneral(text, value, 15); }
void AppendNumber(std::string& text, int64_t value) {
    char buffer[24];
    text.append(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr);
}

template<class T> static std::string NumberText(T value) {
    std::string text;
    AppendNumber(text, value);
    return text;
}
std::string ToText(float value) { return NumberText(value); }
std::string ToText(double value) { return NumberText(value); }

static std::string Numbers(std::initializer_list<float> numbers) {
    std::string text = "(";
    for (float number : numbers) {
        if (text.size() > 1) text += ", ";
        AppendNumber(text, number);
    }
    return text += ')';
}

std::string ToText(const Value& value) {
    switch (value.kind()) {
    case Value::Kind::None: return {};
    case Value::Kind::Bool: return *value.If<bool>() ? "True" : "False";
    case Value::Kind::Int32:
    case Value::Kind::Int64: return NumberText(IntegerOf(value));
    case Value::Kind::Float: return ToText(*value.If<float>());
    case Value::Kind::Double: return ToText(*value.If<double>());
    case Value::Kind::Text: return *value.If<std::string>();
    case Value::Kind::TimeSpan: return ToText(*value.If<TimeSpan>());
    case Value::Kind::DateTime: return ToRoundTripText(*value.If<DateTime>());
    case Value::Kind::Color: {
        auto& c = *value.If<Color>();
        return Numbers({c.r, c.g, c.b, c.a});
    }
    case Value::Kind::Rect: {
        auto& r = *value.If<Rect>();
        return Numbers({r.x, r.y, r.width, r.height});
    }
    case Value::Kind::Vector2: return Numbers({value.If<Vector2>()->x, value.If<Vector2>()->y});
    case Value::Kind::Vector3: return Numbers({value.If<Vector3>()->x, value.If<Vector3>()->y, value.If<Vector3>()->z});
    case Value::Kind::List:
    case Value::Kind::Hash: return Json::Write(value);
    case Value::Kind::Object: return value.object()->ToString();
    }
    return {};
}

const char* KindName(Value::Kind kind) {
    static constexpr const char* names[] = {"nothing", "true or false", "a whole number", "a whole number", "a number", "a number",
                                            "a text", "a time span", "a date", "a colour", "a rectangle", "a 2D vector",
                                            "a 3D vector", "a list", "an object", "an object reference"};
    return names[static_cast<size_t>(kind)];
}

} // namespace Korvastel
