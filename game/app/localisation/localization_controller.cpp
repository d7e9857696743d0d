#include "game/app/localisation/localization_controller.h"
#include "engine/app/preferences.h"
#include "engine/device/device.h"

namespace Korvastel::KX::Localisation {

using DB::DBText;

void LocalizationController::OnSwitchOn() {
    BaseAppComponent::OnSwitchOn();
    ReloadLanguage();
}
void LocalizationController::ReloadLanguage() { OnLanguageChanged(GetLanguage(Preferences::GetText(languageKey))); }

LanguageInfo* LocalizationController::GetLanguage(const std::string& languageName) const {
    for (auto& name : {languageName, Device::language()})
        if (auto* language = DBText::GetLanguage(name)) return language;
    return defaultLanguageInfo;
}
void LocalizationController::SetLanguage(LanguageInfo& languageInfo) {
    Preferences::SetText(languageKey, languageInfo.name());
    OnLanguageChanged(&languageInfo);
}
void LocalizationController::OnLanguageChanged(LanguageInfo* languageInfo) {
    DBText::SetCurrentLanguage(languageInfo);
    if (std::exchange(_currentLanguage, languageInfo) != languageInfo) MarkAsChanged();
}

void ItemModelLocalizationController::setCurrentLanguage(LanguageInfo* languageInfo) {
    if (controller() && languageInfo) controller()->SetLanguage(*languageInfo);
}

KORVASTEL_TYPE(LocalizationController, "Korvastel.KX") {
    type.Field("_languageKey", &LocalizationController::languageKey).NotEmpty();
    type.Field("_defaultLanguageInfo", &LocalizationController::defaultLanguageInfo).NotNull();
    type.Property("currentLanguage", &LocalizationController::currentLanguage);
}
KORVASTEL_TYPE(ItemModelLocalizationController, "Korvastel.KX") {
    type.Property("controller", &ItemModelLocalizationController::controller);
    type.Property("languages", &ItemModelLocalizationController::languages);
    type.Property("currentLanguage", &ItemModelLocalizationController::currentLanguage,
                  &ItemModelLocalizationController::setCurrentLanguage);
}

} // namespace Korvastel::KX::Localisation
