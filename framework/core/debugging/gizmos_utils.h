#pragma once
#include "engine/math/vector.h"
#include <string>

namespace Korvastel {
class Camera;
}

namespace Korvastel::Extended {

class GizmosUtils {
public:
    // For debug drawings of an editor; the game draws none.
    static void DrawString(Vector3 /*worldPos*/, const std::string& /*text*/) {}
    // A label over the point, inside OnDrawOverlay. The offset leads from the top left corner of the screen down to the bottom left one
    // of the camera's picture: (0, height) when it fills the screen. False when the point is out of sight.
    static bool DrawStringInCamera(const Camera& camera, Vector3 worldPos, const std::string& text, Vector2 offset);
};

} // namespace Korvastel::Extended
