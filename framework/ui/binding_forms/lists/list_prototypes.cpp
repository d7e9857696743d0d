#include "framework/ui/binding_forms/lists/list_prototypes.h"
#include "framework/content/database/db_utils.h"
#include "framework/core/scene/transform_utils.h"

namespace Korvastel::Forms::Lists {

void ListItemArgs::OnSwitchOn() {
    _listItem = sceneObject().Get<GUIListItemForm>();
    if (!_listItem) return;
    WhileOn(_listItem->itemUpdated, &ListItemArgs::OnItemUpdated);
    if (!_listItem->item().isNone()) OnItemUpdated();
}
void ListItemArgs::OnItemUpdated() {
    auto args = GUIFormArgArray::Create();
    args->Add(argName, _listItem->item());
    _listItem->SetViewsParams(args);
}

namespace GUIListUtils {

SceneObject* CreateListItemPrototype(const PrototypeSettings& settings, SceneObject& parent) {
    auto* original = DB::DBUtils::LoadTemplate(&settings.formInfo);
    if (!original) {
        Log::Error("No template for form {0}", settings.formInfo.name());
        return nullptr;
    }
    auto& prototype = SceneObject::Copy(*original, &parent);
    auto* form = prototype.Get<BaseGUIForm>();
    if (form && !Cast<GUIListItemForm>(form)) form->DestroyNow();
    prototype.GetOrAdd<GUIListItemForm>();
    prototype.GetOrAdd<ListItemArgs>().argName = settings.argName;
    if (!IsDynamicListItem(prototype, settings.formInfo)) prototype.GetOrAdd<DB::DBResource>().setItem(&settings.formInfo);
    prototype.name = settings.formInfo.name() + "@ListItem";
    prototype.SetActive(true);
    return &prototype;
}

bool IsDynamicListItem(const SceneObject& object, const IGUIFormInfo& formInfo) {
    auto* tag = object.Get<DB::DBResource>();
    return tag && tag->item() == &formInfo;
}

Pooling::Private::InstancePool* FindPoolForDynamicListItem(const InstancePoolManager& poolManager, const IGUIFormInfo& formInfo) {
    for (auto& pool : poolManager.pools())
        if (pool && pool->prototype() && IsDynamicListItem(*pool->prototype(), formInfo)) return pool.get();
    return nullptr;
}

Pooling::Private::InstancePool* GetOrCreatePoolForDynamicListItem(InstancePoolManager& poolManager, const PrototypeSettings& settings) {
    if (auto* known = FindPoolForDynamicListItem(poolManager, settings.formInfo)) return known;
    auto& workshop = SceneObject::Create("Workshop", poolManager.poolRoot());
    workshop.SetActive(false);
    auto* prototype = CreateListItemPrototype(settings, workshop);
    auto* pool = prototype ? &poolManager.CreatePool(*prototype) : nullptr;
    if (pool) Korvastel::Utils::TransformUtils::ResetPRS(*prototype, &pool->sceneObject());
    workshop.DestroyNow();
    return pool;
}

GUIListItemForm* GetDynamicListItem(InstancePoolManager& poolManager, const FreeForms& freePool, const PrototypeSettings& settings) {
    for (auto& form : freePool)
        if (form && IsDynamicListItem(form->sceneObject(), settings.formInfo)) return form.get();
    auto* pool = GetOrCreatePoolForDynamicListItem(poolManager, settings);
    return pool ? pool->Pop(poolManager.poolRoot(), true)->Get<GUIListItemForm>() : nullptr;
}

} // namespace GUIListUtils

KORVASTEL_TYPE(ListItemArgs, "Korvastel.Forms") { type.Field("argName", &ListItemArgs::argName).NotEmpty(); }

} // namespace Korvastel::Forms::Lists
