#include "framework/ui/binding_forms/forms/form_args.h"
#include "engine/types/type_builder.h"

namespace Korvastel::Forms {

void FormCallback::Invoke(std::span<const Value> arguments) const {
    if (arguments.size() != argCount)
        throw InvalidConversion("A form's callback takes " + std::to_string(argCount) + " arguments, not " +
                                std::to_string(arguments.size()) + ".");
    _call(arguments);
}

bool GUIFormArgUtils::IsSameKey(std::string_view key, std::string_view other) {
    auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; };
    return std::equal(key.begin(), key.end(), other.begin(), other.end(), [&](char a, char b) { return lower(a) == lower(b); });
}

GUIFormArgArray& GUIFormArgArray::Add(std::string key, Value value) {
    _args.push_back({std::move(key), std::move(value)});
    return *this;
}
bool GUIFormArgArray::Has(const std::string& key) const {
    Value value;
    return GetValue(key, value);
}
bool GUIFormArgArray::GetValue(const std::string& key, Value& value) const {
    for (auto& arg : _args)
        if (GUIFormArgUtils::IsSameKey(arg.key, key)) {
            value = arg.value;
            return true;
        }
    value = {};
    return false;
}
Value GUIFormArgArray::Get(const std::string& key) const {
    Value value;
    GetValue(key, value);
    return value;
}

KORVASTEL_TYPE(IValueTable, "Korvastel.Forms") {}
KORVASTEL_TYPE(GUIFormArgArray, "Korvastel.Forms") {}

} // namespace Korvastel::Forms
