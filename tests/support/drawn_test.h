#pragma once
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/graphics_device.h"
#include "engine/graphics/window.h"
#include "tests/support/scene_test.h"
#include <ostream>

namespace Korvastel {
inline bool Near(Color32 a, Color32 b) { // drivers round in their own ways
    return std::abs(a.r - b.r) < 3 && std::abs(a.g - b.g) < 3 && std::abs(a.b - b.b) < 3 && std::abs(a.a - b.a) < 3;
}
inline void PrintTo(Color32 c, std::ostream* out) { *out << int(c.r) << ' ' << int(c.g) << ' ' << int(c.b) << ' ' << int(c.a); }
} // namespace Korvastel

namespace Korvastel::Test {

// Draws small pictures that nobody sees.
class Drawn : public testing::Test {
protected:
    explicit Drawn(int width = 40, int height = 40);
    void DrawFrame() {
        Frames();
        _pixels = GraphicsDevice::ReadScreen();
    }
    // From the bottom left.
    Color32 At(int x, int y) const { return _pixels.at(static_cast<size_t>(y * Screen::width() + x)); }
    Color32 Middle() const { return At(Screen::width() / 2, Screen::height() / 2); }
    // One unit is one pixel, the world's origin in the middle.
    static Camera& AddCamera() {
        auto& object = MakeObject(
            R"({"name":"camera","position":[0,0,-10],"components":[{"class":"Camera","isMain":true,"orthographic":true,"background":"000000"}]})");
        auto& camera = *object.Get<Camera>();
        camera.halfHeight = Screen::size().y / 2;
        return camera;
    }
private:
    std::vector<Color32> _pixels;
};

} // namespace Korvastel::Test
