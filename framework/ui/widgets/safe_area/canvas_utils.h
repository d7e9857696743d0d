#pragma once
#include "engine/ui/canvas.h"

namespace Korvastel::Extended::UI {

class CanvasUtils {
public:
    // The enabled root canvas above an object, or none.
    static Canvas* GetRootCanvas(const SceneObject& object) {
        for (auto* at = &object; at; at = at->parent()) {
            auto* canvas = at->Get<Canvas>();
            if (canvas && !canvas->isRoot()) return &canvas->rootCanvas();
            if (canvas && canvas->enabled()) return canvas;
        }
        return nullptr;
    }
};

} // namespace Korvastel::Extended::UI
