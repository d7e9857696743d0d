#include "game/app/menu/focus_on_menu_tab_step.h"
#include "framework/content/factory/json_table.h"
#include "game/app/gui/app_gui_utils.h"

namespace Korvastel::KX::Tutorial::Menu::ActionSteps {

void UIFocusOnMenuTabStep::Start(const Callback<>& callback) {
    if (formInfo) GUI::AppGUIUtils::FocusOnMenuTab(*formInfo);
    callback();
}

KORVASTEL_JSON(UIFocusOnMenuTabStep) {
    json.Name("menuTab");
    json.Key("formInfo", &UIFocusOnMenuTabStep::formInfo);
}
KORVASTEL_TYPE(UIFocusOnMenuTabStep, "Korvastel.KX") {}

} // namespace Korvastel::KX::Tutorial::Menu::ActionSteps
