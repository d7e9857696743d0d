#pragma once
#include "engine/math/rect.h"

namespace Korvastel::Utils {

class RectUtils {
public:
    // A margin on the left and on the right; a negative one shrinks.
    static constexpr Rect AddXSpace(Rect rect, float space) { return {rect.x - space, rect.y, rect.width + (space + space), rect.height}; }
    static constexpr Rect AddYSpace(Rect rect, float space) { return {rect.x, rect.y - space, rect.width, rect.height + (space + space)}; }
    // The smallest that holds both.
    static constexpr Rect Encapsulate(const Rect& rect, const Rect& other) {
        return Rect::FromCorners({std::min(rect.x, other.x), std::min(rect.y, other.y)}, {std::max(rect.xMax(), other.xMax()), std::max(rect.yMax(), other.yMax())});
    }
};

} // namespace Korvastel::Utils
