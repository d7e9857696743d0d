#include "framework/ui/binding_forms/selection/gui_list_selection.h"

namespace Korvastel::Forms::Binding {

void SelectionItemComponent::Assign(ISelectionGroup& selectionGroup, const Value& item) {
    if (_selectionGroup == &selectionGroup && _item == item && _wasSelected == isSelected()) return;
    _selectionGroup = &selectionGroup;
    _item = item;
    OnDataChanged();
}

bool SelectionItemComponent::HasGroup() {
    if (!_selectionGroup) Log::Write(Log::Level::Warning, "No selection group", this);
    return static_cast<bool>(_selectionGroup);
}
void SelectionItemComponent::Select() {
    if (HasGroup()) _selectionGroup->Select(this);
}
void SelectionItemComponent::Unselect() {
    if (HasGroup()) _selectionGroup->Unselect(this);
}

void SelectionItemComponent::OnDataChanged() {
    DataSource::OnDataChanged();
    bool selected = isSelected();
    if (std::exchange(_wasSelected, selected) == selected) return;
    if (selected) becomeSelected();
    else becomeUnselected();
}

void GUIListSelection::OnSwitchOn() {
    bool isFilled = false;
    for (auto& list : lists) {
        if (!list) continue;
        WhileOn(list->listChanged, &GUIListSelection::OnListChanged);
        isFilled |= !list->GetCurrentElements().empty();
    }
    if (isFilled || !_list.empty()) OnListChanged(); // it may have changed while this was off
}

void GUIListSelection::OnListChanged() {
    _list.clear();
    for (auto& list : lists) {
        if (!list) continue;
        for (auto* form : list->currentListItems()) {
            auto* selectable = form->sceneObject().Get<SelectionItemComponent>();
            if (selectable) {
                selectable->Assign(*this, form->item());
                _list.emplace_back(selectable);
            } else {
                Log::Warning("No selection for list item {0}", form->ToString());
            }
        }
    }
    std::erase_if(_selected, [&](auto& selected) { return std::find(_list.begin(), _list.end(), selected) == _list.end(); });
    GuardEach(listChanged(), this, "listChanged");
    OnDataChanged();
}

Value GUIListSelection::selectedItem() const {
    auto* selected = FindSelected();
    return selected ? selected->item() : Value();
}
Transform* GUIListSelection::selectedTransform() const {
    auto* selected = FindSelected();
    return selected ? &Cast<Component>(selected)->transform() : nullptr;
}

KORVASTEL_TYPE(SelectionItemComponent, "Korvastel.Forms") {
    type.Property("item", &SelectionItemComponent::item);
    type.Property("isSelected", &SelectionItemComponent::isSelected);
    type.Method("Select", &SelectionItemComponent::Select);
    type.Method("Unselect", &SelectionItemComponent::Unselect);
    type.Event("becomeSelected", &SelectionItemComponent::becomeSelected);
    type.Event("becomeUnselected", &SelectionItemComponent::becomeUnselected);
}
KORVASTEL_TYPE(GUIListSelection, "Korvastel.Forms") {
    type.Field("lists", &GUIListSelection::lists).NotEmpty();
    type.Property("selectedItem", &GUIListSelection::selectedItem);
    type.Property("selectedTransform", &GUIListSelection::selectedTransform);
}

} // namespace Korvastel::Forms::Binding
