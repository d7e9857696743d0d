#pragma once
#include "engine/math/vector.h"
#include <algorithm>

namespace Korvastel {

// A rectangle with y up: (x, y) is the lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr Rect() = default;
    constexpr Rect(float x_, float y_, float width_, float height_) : x(x_), y(y_), width(width_), height(height_) {}
    constexpr Rect(Vector2 corner, Vector2 size) : x(corner.x), y(corner.y), width(size.x), height(size.y) {}
    static constexpr Rect FromCorners(Vector2 low, Vector2 high) { return {low, high - low}; }

    constexpr bool operator==(const Rect&) const = default;
    constexpr Vector2 position() const { return {x, y}; }
    constexpr Vector2 size() const { return {width, height}; }
    constexpr Vector2 min() const { return {x, y}; }
    constexpr Vector2 max() const { return {x + width, y + height}; }
    constexpr Vector2 center() const { return {x + width / 2, y + height / 2}; }
    constexpr float xMax() const { return x + width; }
    constexpr float yMax() const { return y + height; }
    // The lower and left edges belong to the rectangle, the upper and right ones don't.
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < xMax() && p.y >= y && p.y < yMax(); }
    // Touching edges don't overlap.
    constexpr bool Overlaps(const Rect& o) const { return o.xMax() > x && o.x < xMax() && o.yMax() > y && o.y < yMax(); }
};

// A box along the axes, by centre and half size.
struct Bounds {
    Vector3 center, extents;

    constexpr bool operator==(const Bounds&) const = default;
    static Bounds FromCorners(Vector3 low, Vector3 high) { return {(low + high) * 0.5f, (high - low) * 0.5f}; }
    constexpr Vector3 min() const { return center - extents; }
    constexpr Vector3 max() const { return center + extents; }
    constexpr Vector3 size() const { return extents * 2; }
    void Encapsulate(Vector3 p) {
        Vector3 low = min(), high = max();
        *this = FromCorners({std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)},
                            {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)});
    }
    void Encapsulate(const Bounds& other) {
        Encapsulate(other.min());
        Encapsulate(other.max());
    }
};

} // namespace Korvastel
