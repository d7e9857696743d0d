#include "engine/ui/mask.h"

namespace Korvastel {

KORVASTEL_TYPE(Mask, "Korvastel.Engine") {}

} // namespace Korvastel
