#pragma once
#include "engine/types/types.h"

namespace Korvastel::Reflection {

// Questions to the type registry, in the words of stored data.
class ReflectionUtils {
public:
    // Of several types with one simple name, that of this module is meant.
    static constexpr const char* CoreModule = "Korvastel.Utils";

    // "full name,module"; "" for no type.
    static std::string SerializeTypeName(const TypeInfo* type) { return type ? type->storedName() : std::string(); }
    // By stored, full or simple name; none for a name that leads nowhere.
    static const TypeInfo* DeserializeType(std::string_view name) { return LoadType(name); }
    static const TypeInfo* LoadType(std::string_view name);
    // Those of the core module.
    static const std::vector<const TypeInfo*>& GetAppTypes();

    // Whether an object of the first type can stand where the second is expected.
    static bool CanConvert(const std::type_info& type, const std::type_info& to) { return Types::CanConvert(type, to); }
    // The type and its base classes, up to the root, which is left out unless it is the type itself.
    static std::vector<const TypeInfo*> GetTypesHierarchy(const TypeInfo& type, const TypeInfo* root = nullptr);
    static const std::vector<const FieldInfo*>& GetInstanceFields(const TypeInfo& type) { return type.allFields(); }
    static const PropertyInfo* FindPropertyInfo(const TypeInfo& type, std::string_view name) { return type.FindProperty(name); }
    static const EventInfo* FindEventInfo(const TypeInfo& type, std::string_view name) { return type.FindEvent(name); }
};

} // namespace Korvastel::Reflection
