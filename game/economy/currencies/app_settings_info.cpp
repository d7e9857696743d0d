#include "game/economy/currencies/app_settings_info.h"
#include "engine/types/types.h"

namespace Korvastel::KX::GUI {

KORVASTEL_TYPE(AppSettingsInfo, "Korvastel.KX") {
    type.Field("softCurrencyInfo", &AppSettingsInfo::softCurrencyInfo).NotNull();
    type.Field("hardCurrencyInfo", &AppSettingsInfo::hardCurrencyInfo).NotNull();
    type.Field("fuelCurrencyInfo", &AppSettingsInfo::fuelCurrencyInfo).NotNull();
    type.Field("levelCurrencyInfo", &AppSettingsInfo::levelCurrencyInfo).NotNull();
    type.Field("expCurrencyInfo", &AppSettingsInfo::expCurrencyInfo).NotNull();
}

} // namespace Korvastel::KX::GUI
