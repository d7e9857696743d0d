#pragma once
#include "engine/ui/rect_transform.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Test {

inline RectTransform& RectOf(SceneObject& object, std::string_view path = {}) {
    return static_cast<RectTransform&>((path.empty() ? &object : object.FindChild(path))->transform());
}
// Where the upper left corners of the children stand, from that of the object: "50 0, 150 0".
inline std::string PlacesIn(SceneObject& object) {
    std::string text;
    Rect outer = RectOf(object).rect();
    for (auto& child : object.children()) {
        auto& rect = RectOf(*child);
        Vector2 corner = rect.localPosition().xy() + Vector2(rect.rect().x, rect.rect().yMax()) - Vector2(outer.x, outer.yMax());
        text += Format("{0}{1:0.##} {2:0.##}", text.empty() ? "" : ", ", corner.x, -corner.y);
    }
    return text;
}
// The rectangles of such a size, one after the other.
inline std::string Children(int count, const char* size = "[10,10]") {
    std::string text = R"("children":[)";
    for (int i = 0; i < count; ++i) text += Format(R"({0}{{"name":"{1}","rect":{{"sizeDelta":{2}}}}})", i ? "," : "", i, size);
    return text + "]";
}

} // namespace Korvastel::Test
