#include "framework/ui/binding_forms/tabs/tab_selection.h"
#include "framework/core/collections/array_utils.h"

namespace Korvastel::Tabs {

std::vector<GUITabInfo*> ItemModelGUITabContainerInfo::tabs() const {
    std::vector<GUITabInfo*> shown;
    if (auto* container = tabContainerInfo())
        std::ranges::copy_if(container->tabs, std::back_inserter(shown), [](auto* tab) { return !tab || tab->isShown(); });
    return shown;
}

void ItemModelTabContainerSelection::SelectMenu(GUITabInfo* tab) {
    if (tab == _selectedMenuTab) return;
    _selectedMenuTab = tab;
    _selectionChanged();
    OnDataChanged();
}
void ItemModelTabContainerSelection::ResetSelection() {
    _selectedMenuTab = nullptr;
    SelectMenu(defaultTab());
}
void ItemModelTabContainerSelection::SelectWithDelta(int32_t delta) {
    auto all = tabs();
    int32_t next = Utils::ArrayUtils::FirstIndexOf(all, _selectedMenuTab) + delta;
    if (Utils::ArrayUtils::HasIndex(all, next)) SelectMenu(all[static_cast<size_t>(next)]);
}

KORVASTEL_TYPE(GUITabInfo, "Korvastel.Tabs") { type.Text("Title"); }
KORVASTEL_TYPE(GUITabContainerInfo, "Korvastel.Tabs") {
    type.Field("defaultTab", &GUITabContainerInfo::defaultTab);
    type.Field("tabs", &GUITabContainerInfo::tabs).NotEmpty();
}
KORVASTEL_TYPE(ItemModelGUITabContainerInfo, "Korvastel.Tabs") {
    type.Property("tabContainerInfo", &ItemModelGUITabContainerInfo::tabContainerInfo);
    type.Property("tabs", &ItemModelGUITabContainerInfo::tabs);
    type.Property("defaultTab", &ItemModelGUITabContainerInfo::defaultTab);
}
KORVASTEL_TYPE(ItemModelTabContainerSelection, "Korvastel.Tabs") {
    type.Property("menuTabs", &ItemModelTabContainerSelection::tabs);
    type.Property("defaultMenuTab", &ItemModelTabContainerSelection::defaultTab);
    type.Property("selectedMenuTab", &ItemModelTabContainerSelection::selectedMenuTab, &ItemModelTabContainerSelection::SelectMenu);
    type.Method("SelectMenu", &ItemModelTabContainerSelection::SelectMenu);
    type.Method("SelectItem", &ItemModelTabContainerSelection::SelectItem);
    type.Method("SelectNext", &ItemModelTabContainerSelection::SelectNext);
    type.Method("SelectPrev", &ItemModelTabContainerSelection::SelectPrev);
    type.Method("ResetSelection", &ItemModelTabContainerSelection::ResetSelection);
    type.Event("selectionChanged", &ItemModelTabContainerSelection::selectionChanged);
}

} // namespace Korvastel::Tabs
