#include "game/characters/setup/inventory_item.h"

namespace Korvastel::KX::Inventory {

KORVASTEL_TYPE(RarityInfo, "Korvastel.KX") { type.Field("index", &RarityInfo::index); }

} // namespace Korvastel::KX::Inventory
