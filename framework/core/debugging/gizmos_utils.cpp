#include "framework/core/debugging/gizmos_utils.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/overlay/overlay.h"
#include <numbers>

namespace Korvastel::Extended {

void GizmosUtils::DrawString(Vector3 worldPos, const std::string& text) {
    if (auto* camera = Camera::Main()) DrawStringInCamera(*camera, worldPos, text, {0, Screen::size().y});
}
void GizmosUtils::DrawLine(Vector3 from, Vector3 to, Color color) {
    auto* camera = Camera::Main();
    if (!camera) return;
    Vector3 a = camera->WorldToScreen(from), b = camera->WorldToScreen(to);
    float height = Screen::size().y;
    if (a.z > 0 && b.z > 0) Overlay::Line({a.x, height - a.y}, {b.x, height - b.y}, color);
}
void GizmosUtils::DrawCircle(Vector3 center, float radius, Color color) {
    constexpr int corners = 24;
    auto point = [&](int i) {
        float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / corners;
        return center + Vector3(std::cos(angle), std::sin(angle)) * radius;
    };
    for (int i = 0; i < corners; ++i) DrawLine(point(i), point(i + 1), color);
}
void GizmosUtils::DrawRect(Vector2 corner, Vector2 size, Color color) {
    Vector2 corners[] = {corner, {corner.x + size.x, corner.y}, corner + size, {corner.x, corner.y + size.y}};
    for (size_t i = 0; i < 4; ++i) DrawLine(Vector3(corners[i]), Vector3(corners[(i + 1) % 4]), color);
}
void GizmosUtils::DrawWireBox(const Bounds& box, Color color) {
    // The corners by bits: which of the two along x, y and z. An edge joins two that differ in one.
    auto corner = [&](int bits) {
        Vector3 low = box.min(), high = box.max();
        return Vector3(bits & 1 ? high.x : low.x, bits & 2 ? high.y : low.y, bits & 4 ? high.z : low.z);
    };
    for (int from = 0; from < 8; ++from)
        for (int axis : {1, 2, 4})
            if (!(from & axis)) DrawLine(corner(from), corner(from | axis), color);
}

bool GizmosUtils::DrawStringInCamera(const Camera& camera, Vector3 worldPos, const std::string& text, Vector2 offset) {
    Vector3 point = camera.WorldToScreen(worldPos);
    Vector2 screen = Screen::size();
    if (point.x < 0 || point.x > screen.x || point.y < 0 || point.y > screen.y || point.z < 0) return false;
    Vector2 size = Overlay::TextSize(text);
    Overlay::Label({offset.x + point.x - size.x / 2, offset.y - point.y - 1.5f * size.y}, text);
    return true;
}

} // namespace Korvastel::Extended
