#pragma once
#include "framework/content/database/own_checks.h"

namespace Korvastel::KX {

// For components with a field "shopItemId" or "...ShopItemId": tells if the balance has no such item.
void CheckShopItemId(const char* field, const std::string& id, const DB::TellMistake& tell);

} // namespace Korvastel::KX
