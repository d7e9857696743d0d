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
    // A label over the point, inside OnDrawOverlay. The offset counts from the top left corner of the screen, downwards, to where the
    // camera's picture begins: that is its bottom left corner. False when the point is out of sight.
    static bool DrawStringInCamera(const Camera& camera, Vector3 worldPos, const std::string& text, Vector2 offset);
};

} // namespace Korvastel::Extended
