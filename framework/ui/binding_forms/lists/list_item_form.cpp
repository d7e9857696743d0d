#include "framework/ui/binding_forms/lists/list_item_form.h"

namespace Korvastel::Forms::Lists {

void GUIListItemForm::setItem(const Value& item) {
    _item = item;
    UpdateItem();
}

void GUIListItemForm::OnTeardown() {
    BaseGUIForm::OnTeardown();
    _item = {};
}

KORVASTEL_TYPE(IGUIList, "Korvastel.Forms") {}
KORVASTEL_TYPE(GUIListItemForm, "Korvastel.Forms") {
    type.Property("item", &GUIListItemForm::item, &GUIListItemForm::setItem);
    type.Property("index", &GUIListItemForm::index);
    type.Property("list", &GUIListItemForm::list);
    type.Method("SetItem", &GUIListItemForm::SetItem);
    type.Method("ClearItem", &GUIListItemForm::ClearItem);
    type.Method("UpdateItem", &GUIListItemForm::UpdateItem);
    type.Event("itemUpdated", &GUIListItemForm::itemUpdated);
    type.Event("reposition", &GUIListItemForm::reposition);
}

} // namespace Korvastel::Forms::Lists
