#include "framework/ui/widgets/layouts/layout_direction.h"
#include "engine/types/types.h"

namespace Korvastel::CanvasUI {

KORVASTEL_ENUM(UILayoutDirection::Mode, {"None", UILayoutDirection::Mode::None}, {"Horizontal", UILayoutDirection::Mode::Horizontal},
               {"Vertical", UILayoutDirection::Mode::Vertical}, {"Both", UILayoutDirection::Mode::Both});

} // namespace Korvastel::CanvasUI
