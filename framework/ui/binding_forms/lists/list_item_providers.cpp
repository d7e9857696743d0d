#include "framework/ui/binding_forms/lists/list_item_providers.h"
#include "framework/content/database/db_utils.h"
#include "framework/content/factory/type_factory.h"
#include "framework/ui/binding_forms/references/form_reference_info.h"

namespace Korvastel::Forms::Lists {

bool SimpleFormInfoListItemProvider::GetListItem(InstancePoolManager& poolManager, const FreeForms& freePool, const Value& item,
                                                 GUIListItemForm*& listItem) {
    auto* formInfo = formReference.get();
    if (item.isNone() || !formInfo) return false;
    listItem = GUIListUtils::GetDynamicListItem(poolManager, freePool, {*formInfo, argumentName});
    return true;
}

KORVASTEL_TYPE(SimpleFormInfoListItemProvider, "Korvastel.Forms") {
    type.Field("formReference", &SimpleFormInfoListItemProvider::formReference).NotNull();
    type.Field("argumentName", &SimpleFormInfoListItemProvider::argumentName).NotEmpty();
}

} // namespace Korvastel::Forms::Lists

namespace Korvastel::Forms::Binding {

bool DynamicFormGUIListItemProvider::GetListItem(InstancePoolManager& poolManager, const FreeForms& freePool, const Value& item,
                                                 GUIListItemForm*& listItem) {
    auto* availableType = Types::Find(typeName);
    if (availableType && !(item.object() && Types::CanConvert(typeid(*item.object()), *availableType->cpp))) return false;
    return SimpleFormInfoListItemProvider::GetListItem(poolManager, freePool, item, listItem);
}

KORVASTEL_TYPE(DynamicFormGUIListItemProvider, "Korvastel.Forms") {
    type.Field("typeName", &DynamicFormGUIListItemProvider::typeName).TypeName();
}

} // namespace Korvastel::Forms::Binding

namespace Korvastel::Extended {

bool FactoryItemGUIListItemProvider::GetListItem(InstancePoolManager& poolManager, const FreeForms& freePool, const Value& item,
                                                 GUIListItemForm*& listItem) {
    auto* typeInfo = item.object() ? Factory::FactoryUtils::FindTypeInfo(typeid(*item.object())) : nullptr;
    auto* reference = typeInfo ? DB::DBUtils::Load<Forms::Binding::Reference::GUIFormReferenceInfo>(typeInfo, key) : nullptr;
    auto* formInfo = reference ? reference->formInfo() : nullptr;
    if (!formInfo) return false;
    listItem = Forms::Lists::GUIListUtils::GetDynamicListItem(poolManager, freePool, {*formInfo});
    return true;
}

KORVASTEL_TYPE(FactoryItemGUIListItemProvider, "Korvastel.Extended") { type.Field("key", &FactoryItemGUIListItemProvider::key).NotEmpty(); }

} // namespace Korvastel::Extended
