#pragma once
#include "framework/ui/binding_forms/forms/gui_form.h"
#include "game/economy/currencies/currency_info.h"

namespace Korvastel::KX::Shop::ShopHelper {

// Says in a few words where the player finds more of a currency without paying.
void TellLack(const Economy::CurrencyInfo& currency);
// Opens the shop where a currency is sold, over what the player sees: closing it leads back there. False where there is no shop, as in
// battles.
bool ShowShop(const Economy::CurrencyInfo& currency, bool immediate);
// The shop names the object of each part after the currency that is sold there.
void FocusOnCurrency(const Forms::GUIForm& form, const Economy::CurrencyInfo& currency, bool immediate);

} // namespace Korvastel::KX::Shop::ShopHelper
