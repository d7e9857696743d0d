#include "framework/core/debugging/gizmos_utils.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/overlay/overlay.h"

namespace Korvastel::Extended {

bool GizmosUtils::DrawStringInCamera(const Camera& camera, Vector3 worldPos, const std::string& text, Vector2 offset) {
    Vector3 point = camera.WorldToScreen(worldPos);
    Vector2 screen = Screen::size();
    if (point.x < 0 || point.x > screen.x || point.y < 0 || point.y > screen.y || point.z < 0) return false;
    Vector2 size = Overlay::TextSize(text);
    Overlay::Label({offset.x + point.x - size.x / 2, offset.y - point.y - 1.5f * size.y}, text);
    return true;
}

} // namespace Korvastel::Extended
