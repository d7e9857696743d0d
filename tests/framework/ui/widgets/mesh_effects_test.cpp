/*
 * Puts a mesh effect on an image and inspects the vertices and triangles that come out. MeshWith
 * builds the image with the effect behind it, runs a frame and returns the image's mesh, which the
 * tests measure for copies, alpha, tiles and texture coordinates.
 */
#include "engine/ui/image.h"
#include "tests/framework/ui/widgets/places.h"

namespace Korvastel::Extended::UI {

using Test::Frames;

// The default colour is white with alpha 0x80, which is 128, so that the tests can see whether an
// effect multiplies alpha.
static const UIMesh& MeshWith(const std::string& effect, Vector2 size = {100, 100}, const char* color = "FFFFFF80") {
    auto& image = MakeObject(Format(R"({{"name":"x","rect":{{"pivot":[0,0],"sizeDelta":[{0},{1}]}},"components":[{{"class":"Image","color":"{3}"}},{{{2}}}]}})", size.x, size.y, effect, color));
    Frames();
    return image.Get<Image>()->mesh();
}

TEST(MeshEffects, OutlinesLieBeneath) {
    // An outline's alpha is multiplied by that of the graphic, 128 * 128 / 255 = 64, unless
    // m_UseGraphicAlpha is off. The last case has eight outline copies and three shadow passes, 11
    // together.
    struct { const char* effect; size_t copies; Vector2 first, last; int alpha; } cases[] = {
        {R"("class":"CustomOutline")", 0, {0, 0}, {0, 0}, 128},
        {R"("class":"CustomOutline","outlineUnits":[{"color":"FF000080","offset":[3,0]},{"color":"0000FF","offset":[0,4]}])", 2, {3, 0}, {0, 4}, 64},
        {R"("class":"CustomOutline","m_UseGraphicAlpha":false,"outlineUnits":[{"color":"FF000080","offset":[3,0]}])", 1, {3, 0}, {3, 0}, 128},
        {R"("class":"OutlineAndShadow","outlineSize":2,"outlineQaulity":8,"baseOutlineAngle":-45,"shadowPasses":3)", 11, {0, 2}, {1, -1}, 64},
    };
    for (auto& [effect, copies, first, last, alpha] : cases) {
        SCOPED_TRACE(effect);
        auto& vertices = MeshWith(effect).vertices();
        // An untouched image keeps four vertices. Once there are copies, each of them and the
        // graphic itself take six, two triangles without shared corners.
        size_t each = copies ? 6 : 4;
        ASSERT_EQ(vertices.size(), (copies + 1) * each);
        EXPECT_NEAR(vertices[0].position.x, first.x, 0.001);
        EXPECT_NEAR(vertices[0].position.y, first.y, 0.001);
        // Copies come first so that the graphic is drawn over them; the last copy therefore stands
        // right before the final six vertices.
        EXPECT_EQ(vertices[copies ? (copies - 1) * each : 0].position.xy(), last);
        EXPECT_EQ(vertices[0].color.a, alpha);
        EXPECT_EQ(vertices.back().color.a, 128); // the graphic itself
    }
}

TEST(MeshEffects, WhatIsTransparentIsDrawnOnlyWithAnOutlineOfItsOwn) {
    // Multiplied by an alpha of 0 the outline vanishes too, and nothing is left to draw. With its
    // own alpha it stays, and twelve vertices are the copy and the graphic.
    struct { const char* effect; size_t vertices; } cases[] = {
        {R"("class":"CustomOutline","outlineUnits":[{"color":"FF0000","offset":[3,0]}])", 0},
        {R"("class":"CustomOutline","m_UseGraphicAlpha":false,"outlineUnits":[{"color":"FF0000","offset":[3,0]}])", 12},
    };
    for (auto& [effect, vertices] : cases) EXPECT_EQ(MeshWith(effect, {100, 100}, "FFFFFF00").vertices().size(), vertices) << effect;
}

TEST(MeshEffects, TilesAreCutAtTheEdges) {
    // A width of 250 takes two whole tiles and half of one, so u ends at 0.5. Offset by 30, the
    // widths are 30, 100, 100 and 20. A spacing of -50 would step backwards; the step is held at
    // 1, so 100 tiles fit and the last shows 1 of its 4 units. The 5000 square would need 100
    // million tiles and is cut off at 10833, which is 64998 vertices.
    struct { Vector2 size; const char* effect; size_t tiles; float lastU; } cases[] = {
        {{250, 100}, R"("class":"TiledEffect")", 3, 0.5f},
        {{250, 100}, R"("class":"TiledEffect","offset":[30,0])", 4, 0.2f},
        {{100, 100}, R"("class":"TiledEffect","cellSize":[4,100],"spacing":[-50,0])", 100, 0.25f},
        {{0, 100}, R"("class":"TiledEffect")", 0, 0},
        {{5000, 5000}, R"("class":"TiledEffect","cellSize":[0.5,0.5])", 10833, 1},
    };
    for (auto& [size, effect, tiles, lastU] : cases) {
        SCOPED_TRACE(effect);
        auto& mesh = MeshWith(effect, size);
        EXPECT_EQ(mesh.triangles().size(), 6 * tiles);
        // Without tiles there are no vertices, and size() - 6 would wrap around to a huge index.
        if (!tiles) continue;
        float u = 0;
        // The largest u in the last tile's six vertices tells how much of the picture is left
        // after the cut.
        for (size_t i = mesh.vertices().size() - 6; i < mesh.vertices().size(); ++i) u = std::max(u, mesh.vertices()[i].uv.x);
        EXPECT_NEAR(u, lastU, 0.001);
        EXPECT_LE(mesh.box().xMax(), size.x);
        EXPECT_GE(mesh.box().x, 0);
    }
}

} // namespace Korvastel::Extended::UI
