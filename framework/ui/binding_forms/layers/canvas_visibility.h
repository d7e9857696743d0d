#pragma once
#include "engine/ui/canvas_group.h"

namespace Korvastel::CanvasUI {

// Hides what is below its object without switching it off: transparent, and deaf to pointers.
class CanvasVisibility : public Component {
public:
    bool isVisible() const { return canvasGroup().alpha() > 0; }
    void setIsVisible(bool visible) { SetCanvasVisible(canvasGroup(), visible); }
    static void SetCanvasVisible(CanvasGroup& group, bool visible);
private:
    CanvasGroup& canvasGroup() const;
};

} // namespace Korvastel::CanvasUI
