#pragma once
#include "framework/ui/binding_forms/forms/gui_form.h"
#include "game/economy/currencies/currency_info.h"

namespace Korvastel::KX::Shop::ShopHelper {

// Selects the shop's tab of the menu and scrolls to where a currency is sold.
void ShowShop(const Economy::CurrencyInfo& currency, bool immediate);
// The shop names the object of each part after the currency that is sold there.
void FocusOnCurrency(const Forms::GUIForm& form, const Economy::CurrencyInfo& currency, bool immediate);

} // namespace Korvastel::KX::Shop::ShopHelper
