#include "framework/core/common/enum_utils.h"
#include "engine/value/parse.h"
#include "framework/core/text/string_utils.h"

namespace Korvastel::Utils {

const std::vector<Types::EnumValue>& EnumUtils::Known(const std::type_info& type) {
    auto* values = Types::EnumValues(type);
    assert(values && "The enumeration has no KORVASTEL_ENUM entry.");
    return *values;
}

const Types::EnumValue* EnumUtils::Find(const std::type_info& type, std::string_view name, bool ignoreCase) {
    for (auto& value : Known(type))
        if (StringUtils::Equal(value.name, name, ignoreCase)) return &value;
    return nullptr;
}

int32_t EnumUtils::FromName(const std::type_info& type, std::string_view name, bool ignoreCase) {
    if (size_t comma = name.find(','); comma != std::string_view::npos)
        return FromName(type, name.substr(0, comma), ignoreCase) | FromName(type, name.substr(comma + 1), ignoreCase);
    int32_t number = 0;
    if (ParseNumber(name, number) == ParseResult::Ok) return number;
    size_t first = name.find_first_not_of(' ');
    std::string_view trimmed = first == std::string_view::npos ? "" : name.substr(first, name.find_last_not_of(' ') - first + 1);
    if (auto* value = Find(type, trimmed, ignoreCase)) return value->value;
    throw std::invalid_argument(Types::NameOf(type) + " has no value \"" + std::string(name) + "\".");
}

} // namespace Korvastel::Utils
