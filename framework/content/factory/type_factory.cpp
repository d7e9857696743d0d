#include "framework/content/factory/type_factory.h"
#include "engine/app/log.h"
#include "framework/core/text/string_utils.h"

namespace Korvastel::Factory {

using Utils::StringUtils;

static bool Stands(const TypeInfo* type, const std::type_info& baseType) { return type && type->IsA(baseType); }

const SerializableTypeListInfo::SerializableType* SerializableTypeListInfo::FindByBaseType(std::string_view key,
                                                                                           const std::type_info& baseType) const {
    for (auto& type : list)
        if (StringUtils::Equal(type.key, key, true) && Stands(type.GetItemType(), baseType)) return &type;
    return nullptr;
}
const SerializableTypeListInfo::SerializableType* SerializableTypeListInfo::FindByInstanceType(const std::type_info& instanceType) const {
    for (auto& type : list)
        if (auto* known = type.GetItemType(); known && *known->cpp == instanceType) return &type;
    return nullptr;
}

const SerializableTypeListInfo::SerializableType* SerializableTypeListUtils::FindByBaseType(const std::type_info& baseType,
                                                                                            std::string_view key) {
    for (auto* list : DB::DBList::GetItems<SerializableTypeListInfo>())
        if (auto* type = list->FindByBaseType(key, baseType)) return type;
    return nullptr;
}
const SerializableTypeListInfo::SerializableType* SerializableTypeListUtils::FindByInstanceType(const std::type_info& instanceType) {
    for (auto* list : DB::DBList::GetItems<SerializableTypeListInfo>())
        if (auto* type = list->FindByInstanceType(instanceType)) return type;
    return nullptr;
}

IFactoryItemTypeInfo* FactoryUtils::FindByBaseType(const std::type_info& baseType, std::string_view key) {
    for (auto* item : DB::DBList::GetItems<IFactoryItemTypeInfo>())
        if (StringUtils::Equal(item->key(), key, true) && Stands(item->GetItemType(), baseType)) return item;
    return nullptr;
}
IFactoryItemTypeInfo* FactoryUtils::FindTypeInfo(const std::type_info& type) {
    for (auto* item : DB::DBList::GetItems<IFactoryItemTypeInfo>())
        if (auto* known = item->GetItemType(); known && *known->cpp == type) return item;
    return nullptr;
}
ObjectPtr FactoryUtils::Create(const std::type_info& baseType, const std::string& typeKey) {
    auto* item = FindByBaseType(baseType, typeKey);
    if (item) return item->GetItemType()->Create();
    Log::Warning("Unknown {0} type key: {1}", Types::NameOf(baseType), typeKey);
    return nullptr;
}

KORVASTEL_TYPE(IFactoryItemTypeInfo, "Korvastel.Factory") {}
KORVASTEL_TYPE(FactoryItemTypeInfo, "Korvastel.Factory") {
    type.Field("key", &FactoryItemTypeInfo::typeKey).NotEmpty();
    type.Field("typeName", &FactoryItemTypeInfo::typeName).NotEmpty().TypeName<Object>();
}
KORVASTEL_TYPE(SerializableFactoryItemTypeInfo, "Korvastel.Factory") {
    type.Field("serializerTypeName", &SerializableFactoryItemTypeInfo::serializerTypeName).TypeName<Korvastel::Json::IAnyJsonSerializer>();
}
KORVASTEL_TYPE(SerializableTypeListInfo::SerializableType, "Korvastel.Factory") {
    type.Field("_key", &SerializableTypeListInfo::SerializableType::key).NotEmpty();
    type.Field("_typeName", &SerializableTypeListInfo::SerializableType::typeName).NotEmpty().TypeName<Object>();
    type.Field("_serializerTypeName", &SerializableTypeListInfo::SerializableType::serializerTypeName)
        .TypeName<Korvastel::Json::IAnyJsonSerializer>();
}
KORVASTEL_TYPE(SerializableTypeListInfo, "Korvastel.Factory") { type.Field("_list", &SerializableTypeListInfo::list); }

} // namespace Korvastel::Factory
