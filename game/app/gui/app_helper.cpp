#include "game/app/gui/app_helper.h"
#include "framework/content/localisation/db_text.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/app/logging/debug_utils.h"

namespace Korvastel::KX::GUI {

using Forms::GUIFormArgArray;
namespace GUIFormManagerUtils = Forms::GUIFormManagerUtils;

void AppHelper::ShowMessage(const std::string& text, bool isLow) {
    GUIFormManagerUtils::SimpleOpenParams params;
    params.formInfo = shortMessageFormReference.get();
    if (!params.formInfo) return DebugUtils::LogFormat(DebugLevel::Error, "No form for the short message \"{0}\"", text);
    params.argArray = GUIFormArgArray::Create();
    params.argArray->Add("text", text).Add("isLow", isLow);
    params.restartAppearanceOnRefresh = true;
    params.restartViews = true;
    GUIFormManagerUtils::SimpleOpen(params);
}

void AppHelper::ShowLocalizedMessage(const std::string& key, bool isLow) {
    if (auto* helper = AppComponentRegistry::Find<AppHelper>()) helper->ShowMessage(DB::DBTextUtils::Localize(key), isLow);
}

void ShowShortMessageButton::Show() {
    std::string text = ToText(Delegates::PropertyDelegateUtils::Get<Value>(textProperty));
    if (text.empty()) return DebugUtils::LogFormat(DebugLevel::Warning, "Empty short message");
    if (auto* helper = AppComponentRegistry::Get<AppHelper>()) helper->ShowShortMessage(text);
}

KORVASTEL_TYPE(AppHelper, "Korvastel.KX") {
    type.Field("_shortMessageFormReference", &AppHelper::shortMessageFormReference).NotNull();
    type.Method("ShowShortMessage", &AppHelper::ShowShortMessage);
}
KORVASTEL_TYPE(ShowShortMessageButton, "Korvastel.KX") {
    type.Field("_textProperty", &ShowShortMessageButton::textProperty).NotNull();
    type.Method("Show", &ShowShortMessageButton::Show);
}

} // namespace Korvastel::KX::GUI
