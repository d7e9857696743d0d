#pragma once
#include "game/economy/currencies/currency_info.h"

namespace Korvastel::KX::GUI {

// The currencies of the whole game by role. There is one such item.
class AppSettingsInfo : public DB::DBItem {
public:
    Economy::CurrencyInfo* softCurrencyInfo = nullptr;
    Economy::CurrencyInfo* hardCurrencyInfo = nullptr;
    Economy::CurrencyInfo* fuelCurrencyInfo = nullptr;
    Economy::CurrencyInfo* levelCurrencyInfo = nullptr; // the profile's level
    Economy::CurrencyInfo* expCurrencyInfo = nullptr;   // the profile's experience
};

} // namespace Korvastel::KX::GUI
