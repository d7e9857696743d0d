#pragma once
#include "framework/content/database/db_item.h"

namespace Korvastel::KX::Economy {

// A currency of the player.
class CurrencyInfo : public DB::DBItem {};

} // namespace Korvastel::KX::Economy
