#include "game/ai/phases/idle.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Battle::AI {

KORVASTEL_JSON(IdleBehaviour) { json.Key("duration", &IdleBehaviour::duration).Needed(); }

} // namespace Korvastel::KX::Battle::AI
