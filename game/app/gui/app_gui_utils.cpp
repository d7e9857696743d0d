#include "game/app/gui/app_gui_utils.h"
#include "framework/content/database/db_utils.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "framework/ui/binding_forms/references/form_reference_info.h"
#include "framework/ui/binding_forms/scroll/scroll_spring.h"
#include "framework/ui/binding_forms/views/ui_element_id.h"
#include "game/app/gui/gui_map.h"

namespace Korvastel::KX::GUI {

using Forms::GUIForm;
using Forms::GUIFormManager;
using Forms::GUIFormRecords;
using Forms::IGUIFormInfo;
namespace GUIFormManagerUtils = Forms::GUIFormManagerUtils;
using Tabs::ItemModelTabContainerSelection;

namespace AppGUIUtils {

void ClosePopups() {
    auto* layer = GUIFormManager::GetLayer(DB::DBList::GetItem<GUIMap>().popupLayerInfo);
    if (!layer) return;
    for (auto& record : GUIFormRecords(layer->GetRecords())) layer->CloseForm({.id = record->id});
}

bool FocusOnMenuTab(const IGUIFormInfo& formInfo) {
    auto* menuInfo = DB::DBList::GetItem<GUIMap>().menuFormInfo;
    auto* menu = menuInfo ? GUIFormManagerUtils::FindFormInstance(*menuInfo) : nullptr;
    return menu && FocusOnMenuTab(*menu, formInfo);
}
bool FocusOnMenuTab(const GUIForm& formInstance, const IGUIFormInfo& formInfo) {
    auto* selection = formInstance.sceneObject().GetBelow<ItemModelTabContainerSelection>();
    if (!selection) return false;
    for (auto* tab : selection->tabs()) {
        auto* reference = DB::DBUtils::Load<Forms::Binding::Reference::GUIFormReferenceInfo>(tab, "MenuForm");
        if (reference && reference->formInfo() == &formInfo) return FocusOnMenuTab(formInstance, *tab);
    }
    return false;
}
bool FocusOnMenuTab(const GUIForm& formInstance, Tabs::GUITabInfo& tabInfo) {
    auto* selection = formInstance.sceneObject().GetBelow<ItemModelTabContainerSelection>();
    if (selection && selection->selectedMenuTab() != &tabInfo) selection->SelectMenu(&tabInfo);
    return selection;
}

RectTransform* FindElement(const std::string& elementId) {
    auto* element = Extended::UI::UIElementId::FindWithId(elementId);
    return element ? Cast<RectTransform>(element->transform()) : nullptr;
}
void FocusOnElement(const RectTransform& element) {
    using namespace CanvasUI::Scroll;
    constexpr Vector2 middle(0.5f, 0.5f);
    if (auto* scrollView = element.sceneObject().GetAbove<ScrollView>())
        ScrollSpring::StandardScrollTo(*scrollView, ScrollUtils::CalculateNormalizedPosition(*scrollView, element, middle, middle), false);
}

} // namespace AppGUIUtils

void FocusOnElementButton::Focus() {
    if (auto* element = AppGUIUtils::FindElement(elementId)) AppGUIUtils::FocusOnElement(*element);
}
void FocusOnMenuTabButton::Focus() {
    if (auto* formInfo = formReference.get()) AppGUIUtils::FocusOnMenuTab(*formInfo);
}

KORVASTEL_TYPE(FocusOnElementButton, "Korvastel.KX") {
    type.Field("_elementId", &FocusOnElementButton::elementId).NotEmpty();
    type.Method("Focus", &FocusOnElementButton::Focus);
}
KORVASTEL_TYPE(FocusOnMenuTabButton, "Korvastel.KX") {
    type.Field("_formReference", &FocusOnMenuTabButton::formReference).NotNull();
    type.Method("Focus", &FocusOnMenuTabButton::Focus);
}

} // namespace Korvastel::KX::GUI
