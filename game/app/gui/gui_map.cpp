#include "game/app/gui/gui_map.h"
#include "engine/types/types.h"

namespace Korvastel::KX::GUI {

KORVASTEL_TYPE(GUIMap, "Korvastel.KX") {
    type.Field("popupLayerInfo", &GUIMap::popupLayerInfo).NotNull();
    type.Field("appStartFormInfo", &GUIMap::appStartFormInfo);
    type.Field("menuFormInfo", &GUIMap::menuFormInfo);
    type.Field("inventoryFormInfo", &GUIMap::inventoryFormInfo);
    type.Field("fuelShopFormInfo", &GUIMap::fuelShopFormInfo);
    type.Field("shopFormInfo", &GUIMap::shopFormInfo);
    type.Field("saveProcessFormInfo", &GUIMap::saveProcessFormInfo);
    type.Field("loadingFormInfo", &GUIMap::loadingFormInfo);
    type.Field("fuseResultFormInfo", &GUIMap::fuseResultFormInfo);
    type.Field("battleLoadingFormInfo", &GUIMap::battleLoadingFormInfo);
    type.Field("harvestFormInfo", &GUIMap::harvestFormInfo);
    type.Field("harvestLevelUpFormInfo", &GUIMap::harvestLevelUpFormInfo);
    type.Field("dailyLoginBonusFormInfo", &GUIMap::dailyLoginBonusFormInfo);
    type.Field("battlePassFormInfo", &GUIMap::battlePassFormInfo);
    type.Field("messageBoxFormInfo", &GUIMap::messageBoxFormInfo);
    type.Field("tutorialMessageFormInfo", &GUIMap::tutorialMessageFormInfo);
    type.Field("weaponCraftWeaponSelectionFormInfo", &GUIMap::weaponCraftWeaponSelectionFormInfo);
    type.Field("weaponCraftActionSelectionFormInfo", &GUIMap::weaponCraftActionSelectionFormInfo);
}

} // namespace Korvastel::KX::GUI
