#include "game/economy/ads/ads_permission_controller.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"

namespace Korvastel::KX::Ads {

void AdsPermissionController::AskLicense(const Callback<>& callback) {
    auto* form = adsPermissionFormReference.get();
    if (!form) return callback();
    auto arguments = Forms::GUIFormArgArray::Create();
    arguments->AddCallback("callback", callback);
    Forms::GUIFormManagerUtils::SimpleOpen(*form, false, arguments);
}

KORVASTEL_TYPE(AdsPermissionController, "Korvastel.KX") {
    type.Field("adsPermissionFormReference", &AdsPermissionController::adsPermissionFormReference);
}

} // namespace Korvastel::KX::Ads
