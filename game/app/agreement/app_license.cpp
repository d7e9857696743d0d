#include "game/app/agreement/app_license.h"
#include "engine/app/preferences.h"
#include "engine/device/device.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/app/logging/debug_utils.h"

namespace Korvastel::KX::Agreement {

bool AppLicenseController::isAccepted() { return Preferences::GetInt(_prefsKey) > 0; }

void AppLicenseController::CheckLicense(const Callback<>& callback) {
    if (isAccepted()) return callback();
    auto* form = licenseFormReference.get();
    if (!form) return DebugUtils::LogFormat(DebugLevel::Error, "No form shows the licence agreement");
    auto arguments = Forms::GUIFormArgArray::Create();
    arguments->AddCallback("callback", Callback<>([callback] {
        Preferences::SetInt(_prefsKey, 1);
        Preferences::Flush();
        callback();
    }));
    Forms::GUIFormManagerUtils::SimpleOpen(*form, false, arguments);
}

void UrlButton::OpenLink() {
    Device::OpenAddress(Delegates::PropertyDelegateUtils::Get<std::string>(linkProperty));
}

KORVASTEL_TYPE(AppLicenseController, "Korvastel.KX") {
    type.Field("_licenseFormReference", &AppLicenseController::licenseFormReference).NotNull();
}
KORVASTEL_TYPE(UrlButton, "Korvastel.KX") {
    type.Field("_linkProperty", &UrlButton::linkProperty).NotNull();
    type.Method("OpenLink", &UrlButton::OpenLink);
}

} // namespace Korvastel::KX::Agreement
