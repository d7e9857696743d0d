#include "engine/types/type_builder.h"

namespace Korvastel {

KORVASTEL_COMMON_ACCESS(template)

} // namespace Korvastel
