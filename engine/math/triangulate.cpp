#include "engine/math/triangulate.h"

namespace Korvastel {

static float TwiceArea(Vector2 a, Vector2 b, Vector2 c) { return Cross(b - a, c - a); }

// An ear is a corner that can be cut off: it points outward, and no other corner lies in its triangle.
static bool IsEar(std::span<const Vector2> corners, const std::vector<int>& left, size_t before, size_t at, size_t after) {
    Vector2 a = corners[left[before]], b = corners[left[at]], c = corners[left[after]];
    if (TwiceArea(a, b, c) <= 0) return false;
    for (int index : left) {
        Vector2 p = corners[index];
        if (p == a || p == b || p == c) continue;
        if (TwiceArea(a, b, p) >= 0 && TwiceArea(b, c, p) >= 0 && TwiceArea(c, a, p) >= 0) return false;
    }
    return true;
}

void Triangulate(std::span<const Vector2> corners, std::vector<int>& triangles) {
    triangles.clear();
    if (corners.size() < 3) return;
    float area = 0;
    for (size_t i = 2; i < corners.size(); ++i) area += TwiceArea(corners[0], corners[i - 1], corners[i]);
    std::vector<int> left(corners.size());
    for (size_t i = 0; i < left.size(); ++i) left[i] = static_cast<int>(area < 0 ? left.size() - 1 - i : i);
    while (left.size() >= 3) {
        size_t count = left.size(), ear = 0;
        while (ear < count && !IsEar(corners, left, (ear + count - 1) % count, ear, (ear + 1) % count)) ++ear;
        if (ear == count) ear = 0; // only with corners in line or crossing edges
        triangles.insert(triangles.end(), {left[(ear + count - 1) % count], left[ear], left[(ear + 1) % count]});
        left.erase(left.begin() + static_cast<std::ptrdiff_t>(ear));
    }
}

} // namespace Korvastel
