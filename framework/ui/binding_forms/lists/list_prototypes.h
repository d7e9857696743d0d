#pragma once
#include "framework/ui/binding_forms/lists/list_forms.h"

// Any form can show items in lists: a prototype of it is made once a list, with a list-item form in place of its own root.
namespace Korvastel::Forms::Lists {

// Hands the item of its form to the form's views, as an argument that the form would have been opened with.
class ListItemArgs : public Component {
public:
    std::string argName = "Item";
    void OnSwitchOn() override;
private:
    void OnItemUpdated();
    Ref<GUIListItemForm> _listItem;
};

namespace GUIListUtils {

struct PrototypeSettings {
    IGUIFormInfo& formInfo;
    std::string argName = "Item";
};
// Below an inactive parent, so that nothing in it ever runs. None, with an error in the log, when the form has no template.
SceneObject* CreateListItemPrototype(const PrototypeSettings& settings, SceneObject& parent);
// Whether the object is tagged with the form.
bool IsDynamicListItem(const SceneObject& object, const IGUIFormInfo& formInfo);
Pooling::Private::InstancePool* FindPoolForDynamicListItem(const InstancePoolManager& poolManager, const IGUIFormInfo& formInfo);
Pooling::Private::InstancePool* GetOrCreatePoolForDynamicListItem(InstancePoolManager& poolManager, const PrototypeSettings& settings);
// The first free one of this form, else one from its pool.
GUIListItemForm* GetDynamicListItem(InstancePoolManager& poolManager, const FreeForms& freePool, const PrototypeSettings& settings);

} // namespace GUIListUtils
} // namespace Korvastel::Forms::Lists
