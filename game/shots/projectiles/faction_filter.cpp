#include "game/shots/projectiles/faction_filter.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Battle {

KORVASTEL_JSON(FactionHitFilter) {}

} // namespace Korvastel::KX::Battle
