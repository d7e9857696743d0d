#include "game/app/menu/force_update.h"
#include "framework/core/json/json_values_utils.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/app/logging/debug_utils.h"

namespace Korvastel::KX::Menu {

void ForceUpdateManager::Clear() {
    _needUpdate = false;
    _updateUrl.clear();
}
void ForceUpdateManager::Reload(const HashPtr& data) {
    _needUpdate = Json::JsonValuesUtils::GetBool(data, "hasUpdate");
    _updateUrl = Json::JsonValuesUtils::GetString(data, "url");
}
void ForceUpdateManager::ShowScreen() {
    auto* form = screenReference.get();
    if (!form) return DebugUtils::LogFormat(DebugLevel::Error, "No form shows that an update is needed");
    auto arguments = Forms::GUIFormArgArray::Create();
    arguments->Add("url", _updateUrl);
    Forms::GUIFormManagerUtils::SimpleOpen(*form, false, arguments);
}

KORVASTEL_TYPE(ForceUpdateManager, "Korvastel.KX") { type.Field("_screenReference", &ForceUpdateManager::screenReference).NotNull(); }

} // namespace Korvastel::KX::Menu
