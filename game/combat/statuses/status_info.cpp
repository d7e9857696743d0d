#include "game/combat/statuses/status_info.h"
#include "engine/types/types.h"

namespace Korvastel::KX::Statuses {

KORVASTEL_TYPE(StatusInfo, "Korvastel.KX") {}

} // namespace Korvastel::KX::Statuses
