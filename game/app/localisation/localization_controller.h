#pragma once
#include "framework/content/components/base_app_component.h"
#include "framework/content/localisation/db_text.h"
#include "framework/ui/binding_forms/binding/item_model.h"

namespace Korvastel::KX::Localisation {

using DB::LanguageInfo;

// The language of the game: what the player has chosen on this device, until then the device's own.
class LocalizationController : public BaseAppComponent {
public:
    std::string languageKey; // of the preference that holds the choice
    LanguageInfo* defaultLanguageInfo = nullptr; // where neither language is enabled

    LanguageInfo* currentLanguage() const { return _currentLanguage; }
    void ReloadLanguage();
    void SetLanguage(LanguageInfo& languageInfo);
    LanguageInfo* GetLanguage(const std::string& languageName) const;
    void OnLanguageChanged(LanguageInfo* languageInfo);

    void OnSwitchOn() override;
private:
    LanguageInfo* _currentLanguage = nullptr;
};

// The controller for a screen that offers the languages.
class ItemModelLocalizationController : public Forms::Binding::ItemModelIChangeable {
public:
    LocalizationController* controller() const { return GetItem<LocalizationController>(); }
    std::vector<LanguageInfo*> languages() const { return DB::DBText::GetLanguages(); }
    LanguageInfo* currentLanguage() const { return controller() ? controller()->currentLanguage() : nullptr; }
    void setCurrentLanguage(LanguageInfo* languageInfo);
};

} // namespace Korvastel::KX::Localisation
