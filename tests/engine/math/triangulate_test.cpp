#include "engine/math/triangulate.h"
#include <gtest/gtest.h>

namespace Korvastel {

TEST(Triangulate, CoversThePolygonWithoutOverlap) {
    struct {
        std::vector<Vector2> corners;
        float area;
    } const cases[] = {
        {{{0, 0}, {2, 0}, {2, 1}, {0, 1}}, 2},
        {{{0, 0}, {0, 1}, {2, 1}, {2, 0}}, 2},                                          // the other way round
        {{{0, 0}, {1, 0}, {2, 0}, {2, 2}, {0, 2}}, 4},                                  // a corner on an edge
        {{{0, 0}, {4, 0}, {4, 3}, {3, 3}, {3, 1}, {1, 1}, {1, 3}, {0, 3}}, 8},          // a U
        {{{0, 0}, {1, 0.2f}, {2, 0}, {1.8f, 1}, {2, 2}, {1, 1.8f}, {0, 2}, {0.2f, 1}}, 3.2f}, // a star
    };
    for (auto& c : cases) {
        std::vector<int> triangles;
        Triangulate(c.corners, triangles);
        ASSERT_EQ(triangles.size(), (c.corners.size() - 2) * 3);
        float area = 0;
        for (size_t i = 0; i < triangles.size(); i += 3) {
            Vector2 a = c.corners[triangles[i]], b = c.corners[triangles[i + 1]], d = c.corners[triangles[i + 2]];
            EXPECT_GE(Cross(b - a, d - a), 0); // each counter-clockwise: then the right sum means no overlap
            area += Cross(b - a, d - a) / 2;
        }
        EXPECT_NEAR(area, c.area, 1e-4f);
    }
}

} // namespace Korvastel
