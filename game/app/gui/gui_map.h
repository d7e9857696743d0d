#pragma once
#include "framework/ui/binding_forms/forms/form_info.h"

namespace Korvastel::KX::GUI {

// The forms that features open by role. There is one such item.
class GUIMap : public DB::DBItem {
public:
    Forms::GUILayerInfo* popupLayerInfo = nullptr;
    Forms::GUIFormInfo* appStartFormInfo = nullptr;
    Forms::GUIFormInfo* menuFormInfo = nullptr;
    Forms::GUIFormInfo* inventoryFormInfo = nullptr;
    Forms::GUIFormInfo* fuelShopFormInfo = nullptr;
    Forms::GUIFormInfo* shopFormInfo = nullptr;
    Forms::GUIFormInfo* saveProcessFormInfo = nullptr;
    Forms::GUIFormInfo* loadingFormInfo = nullptr;
    Forms::GUIFormInfo* fuseResultFormInfo = nullptr;
    Forms::GUIFormInfo* battleLoadingFormInfo = nullptr;
    Forms::GUIFormInfo* harvestFormInfo = nullptr;
    Forms::GUIFormInfo* harvestLevelUpFormInfo = nullptr;
    Forms::GUIFormInfo* dailyLoginBonusFormInfo = nullptr;
    Forms::GUIFormInfo* battlePassFormInfo = nullptr;
    Forms::GUIFormInfo* messageBoxFormInfo = nullptr;
    Forms::GUIFormInfo* tutorialMessageFormInfo = nullptr;
    Forms::GUIFormInfo* weaponCraftWeaponSelectionFormInfo = nullptr;
    Forms::GUIFormInfo* weaponCraftActionSelectionFormInfo = nullptr;
};

} // namespace Korvastel::KX::GUI
