/*
 * Checks the shapes that polygon providers work out and what the mesh renderer makes of them:
 * stretched, sliced, cut into rings or given texture coordinates. MakeShape puts a renderer and a
 * provider on one object and runs a frame; MeshOf then gives the finished mesh, while TrianglesOf
 * reads the provider before the renderer has had its turn. Setters on the renderer show in the
 * mesh only after another frame, so the tests call Frames in between.
 */
#include "engine/physics/collider.h"
#include "framework/ui/widgets/shapes/mesh_renderer.h"
#include "tests/framework/ui/widgets/places.h"

namespace Korvastel::CanvasUI::Polygon {

using Renderers::GUIMeshRendererBase;
using Test::Frames;
using Test::RectOf;

// The provider follows the renderer, which makes it components()[2] behind the transform;
// AnOutlineIsEdited relies on that. The renderer text holds only extra settings and may be empty.
static SceneObject& MakeShape(const std::string& provider, const std::string& renderer = "", Vector2 size = {100, 100}) {
    auto& shape = MakeObject(Format(R"({{"name":"shape","rect":{{"sizeDelta":[{0},{1}]}},"components":[{{"class":"GUIMeshRendererSprite"{2}}},{{{3}}}]}})", size.x,
                                    size.y, renderer.empty() ? "" : "," + renderer, provider));
    Frames();
    return shape;
}
static const UIMesh& MeshOf(SceneObject& shape) { return shape.Get<GUIMeshRendererBase>()->mesh(); }
// The added thousandth keeps a tiny negative rounding error from being printed as "-0", which
// would not match the expected text.
static std::string Point(Vector3 point) { return Format("{0:0.#} {1:0.#}", point.x + 0.001f, point.y + 0.001f); }
static std::string TrianglesOf(SceneObject& shape) {
    std::string text;
    for (auto& triangle : shape.Get<IUIPolygonMeshProvider>()->triangles()) text += triangle.ToString();
    return text;
}

TEST(Shapes, AreWorkedOut) {
    // A circle's count is raised to a multiple of four, 7 to 8 and 3 to 4, and the centre comes on
    // top. Bounds of 100 by 60 give a radius of 30, which stretching to 100 by 100 leaves alone in
    // x, hence -30 0. A star has two points per spike and a centre. A pointed ray takes three
    // vertices, one with a bottomWidth four. A negative radius gives a plain square, and 999 is
    // held at half the side, 50.
    struct { const char* provider; size_t vertices, triangles, index; const char* point; } cases[] = {
        {R"("class":"GUICircleMesh2DProvider","vertexCount":7,"originBounds":[100,60])", 9, 8, 3, "-30 0"},
        {R"("class":"GUICircleMesh2DProvider","vertexCount":3)", 5, 4, 3, "0 -50"},
        {R"("class":"GUIStarCalculatedMeshProvider","pikesCount":5)", 11, 10, 1, "0 45"},
        {R"("class":"GUIStarCalculatedMeshProvider")", 7, 6, 4, "0 -50"},
        {R"("class":"GUIStarCalculatedMeshProvider","pikesCount":4,"innerRadius":20)", 9, 8, 2, "-35.4 35.4"},
        {R"("class":"GUICircleRaysMeshProvider")", 48, 16, 0, "0 0"},
        {R"("class":"GUICircleRaysMeshProvider","bottomWidth":4,"rayCount":4)", 16, 8, 3, "49.8 4.4"},
        {R"("class":"GUICircleRaysMeshProvider","rayCount":-1)", 0, 0, 0, ""},
        {R"("class":"GUISquareMesh2DProvider","roundRadius":10,"roundVerticles":2)", 21, 24, 5, "-40 50"},
        {R"("class":"GUISquareMesh2DProvider","roundRadius":-5)", 4, 2, 1, "50 50"},
        {R"("class":"GUISquareMesh2DProvider","roundRadius":999)", 13, 16, 5, "0 50"},
        {R"("class":"GUICenterSquareMesh2DProvider","roundRadius":10)", 13, 12, 2, "-50 -40"},
        {R"("class":"GUICenterSquareMesh2DProvider","roundRadius":10,"originBounds":[200,100])", 13, 12, 1, "-50 0"},
    };
    for (auto& [provider, vertices, triangles, index, point] : cases) {
        SCOPED_TRACE(provider);
        auto& mesh = MeshOf(MakeShape(provider));
        // The count is asserted first because the next lines index into the vertices; an empty
        // mesh is compared by an empty text instead.
        ASSERT_EQ(mesh.vertices().size(), vertices);
        EXPECT_EQ(mesh.triangles().size(), 3 * triangles);
        EXPECT_EQ(vertices ? Point(mesh.vertices()[index].position) : "", point);
    }
}

TEST(Shapes, ACircleFillsClockwise) {
    // Each of the eight parts is 0.125 of the circle. 0.3 is 2.4 parts: two whole triangles and a
    // third that ends at vertex 9, the extra point on the cut edge. 0.95 is 7.6 parts, so seven
    // whole ones and the cut one. Vertex 0 is the centre.
    struct { float progress; const char* triangles; } cases[] = {
        {0, ""}, {0.3f, "[0, 2, 1][0, 3, 2][0, 3, 9]"}, {0.95f, "[0, 2, 1][0, 3, 2][0, 4, 3][0, 5, 4][0, 6, 5][0, 7, 6][0, 8, 7][0, 8, 9]"}};
    for (auto& [progress, triangles] : cases) {
        auto& circle = MakeShape(Format(R"("class":"GUICircleMesh2DProvider","vertexCount":8,"radialFillProgess":{0})", progress));
        EXPECT_EQ(TrianglesOf(circle), triangles);
        // The filling starts at the top, so a second rim point on the right means it goes
        // clockwise.
        EXPECT_GT(circle.Get<IUIPolygonMeshProvider>()->vertices()[2].x, 0);
    }
}

TEST(Shapes, KeepTheirBordersWhenStretched) {
    // Sliced corners keep their 20 units: -150 + 20 = -130 and 100 - 20 = 80. A
    // pixelsPerUnitMultiplier of 2 halves them to 10. In a width of 30 the borders don't shrink,
    // so the shape stays 40 wide and runs from -20. Unsliced, the whole shape is scaled by 3 and
    // 2, and the corner with it: -30 * 3 = -90 and 30 * 2 = 60.
    struct { Vector2 size; const char *renderer, *first, *inner; } cases[] = {
        {{300, 200}, R"("sliced":true)", "-130 100", "-150 80"}, // the first point of the upper left corner, and its last
        {{300, 200}, R"("sliced":true,"pixelsPerUnitMultiplier":2)", "-140 100", "-150 90"},
        {{30, 200}, R"("sliced":true)", "0 100", "-20 80"}, // too narrow for both borders
        {{300, 200}, R"("sliced":false)", "-90 100", "-150 60"},
    };
    for (auto& [size, renderer, first, inner] : cases) {
        SCOPED_TRACE(renderer);
        auto& vertices = MeshOf(MakeShape(R"("class":"GUISquareMesh2DProvider","roundRadius":20)", renderer, size)).vertices();
        EXPECT_EQ(Point(vertices[5].position), first);
        EXPECT_EQ(Point(vertices[6].position), inner);
    }
}

TEST(Shapes, AreCutIntoRings) {
    auto& ring = MakeShape(R"("class":"GUICircleMesh2DProvider","vertexCount":8,"originBounds":[100,60])", R"("innerEdgeWidth":80)");
    // The width is held one below the shorter side of the bounds, 60, so the ring never closes up
    // completely.
    EXPECT_EQ(ring.Get<GUIMeshRendererBase>()->innerEdgeWidth(), 59);
    // Eight outer and eight inner points without a centre, and two triangles for each of the eight
    // sides.
    EXPECT_EQ(MeshOf(ring).vertices().size(), 16);
    EXPECT_EQ(MeshOf(ring).triangles().size(), 3 * 16);
    // Vertex 8 is the first of the inner points: the top of the outer edge, 50, scaled by 59 / 60.
    EXPECT_NEAR(MeshOf(ring).vertices()[8].position.y, 50.0f * 59 / 60, 0.01);
    ring.Get<GUIMeshRendererBase>()->setInnerEdgeWidth(-3);
    Frames();
    // A negative width becomes 0, which means no hole, and the mesh is the full circle with its
    // centre again.
    EXPECT_EQ(ring.Get<GUIMeshRendererBase>()->innerEdgeWidth(), 0);
    EXPECT_EQ(MeshOf(ring).vertices().size(), 9);
}

TEST(Shapes, ARingLeavesOutTheSameShapeInItsMiddle) {
    // Areas of the full shapes. The octagon has 8 triangles of 50 * 50 * sin(45) / 2, together
    // 7071.07, and the star 8 of 50 * 20 * sin(45) / 2, together 2828.43. The centre square with a
    // radius of 50 has its corners cut straight down to a diamond, half the square.
    struct { const char* provider; float area; } cases[] = {
        {R"("class":"GUICircleMesh2DProvider","vertexCount":8)", 7071.07f}, {R"("class":"GUICircleMesh2DProvider","vertexCount":8,"radialFillProgess":0.5)", 3535.53f},
        {R"("class":"GUIStarCalculatedMeshProvider","pikesCount":4,"innerRadius":20)", 2828.43f}, {R"("class":"GUISquareMesh2DProvider")", 10000},
        {R"("class":"GUICenterSquareMesh2DProvider")", 10000}, {R"("class":"GUICenterSquareMesh2DProvider","roundRadius":50)", 5000}};
    for (auto& [provider, area] : cases) {
        auto& mesh = MeshOf(MakeShape(provider, R"("innerEdgeWidth":50)"));
        float drawn = 0;
        for (size_t i = 0; i < mesh.triangles().size(); i += 3) {
            auto corner = [&](size_t at) { return mesh.vertices()[mesh.triangles()[i + at]].position.xy(); };
            // Triangles that overlap or cover the hole would make the sum too large, and missing
            // ones too small. The absolute value makes the winding irrelevant.
            drawn += std::abs(Cross(corner(1) - corner(0), corner(2) - corner(0))) / 2;
        }
        // An inner width of 50 on bounds of 100 leaves out the shape at half its size, a quarter
        // of its area.
        EXPECT_NEAR(drawn, 0.75f * area, 0.1f) << provider;
    }
}

TEST(Shapes, TakeTheirPartOfAPicture) {
    auto texture = Make<Texture>(8, 8);
    auto quarter = Make<Sprite>();
    quarter->texture = texture.get();
    // The upper right quarter of the texture, so its coordinates run from 0.5 to 1 in both
    // directions.
    quarter->rect = {4, 4, 4, 4};
    auto& shape = MakeShape(R"("class":"GUICustomMesh2DProvider","uvOffset":[0.1,0])");
    auto& renderer = *shape.Get<Renderers::GUIMeshRendererSprite>();
    EXPECT_EQ(MeshOf(shape).vertices()[3].uv, Vector2(0.1f, 0)); // the lower left corner
    renderer.setSprite(quarter.get());
    // In Auto the coordinates come from the place within the rectangle and the sprite, and the
    // provider's offset of 0.1 no longer shows.
    renderer.setUVMode(GUIMeshRendererBase::UVMode::Auto);
    // With the pivot in the lower left corner, that corner has to move to the origin while its
    // texture coordinates stay the same.
    RectOf(shape).setPivot({0, 0});
    Frames();
    EXPECT_EQ(MeshOf(shape).vertices()[3].position, Vector3());
    EXPECT_EQ(MeshOf(shape).vertices()[3].uv, Vector2(0.5f, 0.5f));
    EXPECT_EQ(MeshOf(shape).vertices()[1].uv, Vector2(1, 1));
    renderer.setUVMode(GUIMeshRendererBase::UVMode::Provider);
    renderer.setInnerEdgeWidth(50);
    Frames();
    // The four corners and four more for the hole.
    EXPECT_EQ(MeshOf(shape).vertices().size(), 8);
}

TEST(Shapes, AnOutlineIsEdited) {
    auto& shape = MakeShape(R"("class":"GUICustomMesh2DProvider","verticles":[[-10,0],[30,0],[0,20]],"colors":["FF0000"])", "", {200, 200});
    auto call = [&](const char* method) {
        // The methods are looked up by name and called without arguments on the provider, the
        // component behind the renderer.
        auto* provider = shape.components()[2].get();
        Types::Of(*provider)->FindMethod(method, 0)->Call(provider, {});
    };
    auto& provider = *shape.Get<IUIPolygonMeshProvider>();
    call("Stretch");
    // Stretch moved each coordinate by 20 away from zero: -10 to -30, 30 to 50, and 0 upwards to
    // 20.
    EXPECT_EQ(provider.vertices(), (Points{{-30, 20}, {50, 20}, {20, 40}}));
    call("EditPolygons");
    auto& collider = *shape.Get<PolygonCollider>();
    // The collider works in the size of the rectangle, 200, and the outline in bounds of 100, so
    // points are doubled on the way out and halved on the way back.
    EXPECT_EQ(collider.points()[0], Vector2(-60, 40));
    collider.setPoints({{-200, 0}, {0, 0}, {0, 40}, {-200, 40}});
    // Must come before the second EditPolygons, which ends the editing and removes the collider
    // together with its points.
    call("UpdateGeometryData");
    call("EditPolygons");
    EXPECT_FALSE(shape.Get<PolygonCollider>());
    call("LimitVerticles");
    // The collider's -200 came back as -100 and was then limited to the bounds, which end at -50.
    EXPECT_EQ(provider.vertices(), (Points{{-50, 0}, {0, 0}, {0, 20}, {-50, 20}}));
    EXPECT_EQ(provider.GetColor(0), Color(1, 0, 0));
    // Only one colour was given. The first corner keeps it, and a corner without one is white.
    EXPECT_EQ(provider.GetColor(3), Color::White());
    Frames();
    EXPECT_EQ(MeshOf(shape).triangles().size(), 6);
}

TEST(Shapes, AMeshFitsIntoItsRectangle) {
    Resources::AddFile("Box.asset.json", R"({"class":"BoxMesh"})");
    // The box keeps its proportions, so the smaller side of the rectangle, 120, decides, and it
    // stands in the middle.
    EXPECT_EQ(MeshOf(MakeShape(R"("class":"GUIMesh3DProvider","mesh":"Box")", "", {300, 120})).box(), Rect(-60, -60, 120, 120));
}

TEST(Shapes, CanBeShared) {
    Resources::AddFile("Kite.asset.json", R"({"class":"UIPolygonMeshInfo","verticles":[[0,50],[50,0],[0,-50]],"triangles":[{"p1":0,"p2":1,"p3":2},{"p1":0,"p2":1,"p3":7}],"customUV":[[0.5,1]]})");
    auto& shape = MakeShape(R"("class":"GUIInfoMeshProvider","source":"Kite","useCustomUV":true)");
    EXPECT_EQ(MeshOf(shape).triangles().size(), 3); // the other one names a corner that isn't there
    EXPECT_EQ(MeshOf(shape).vertices()[0].uv, Vector2(0.5f, 1));
    // Only the first corner has a custom coordinate; the others fall back to zero instead of
    // reading past the list.
    EXPECT_EQ(MeshOf(shape).vertices()[1].uv, Vector2());
    shape.Get<GUIMeshRendererBase>()->setInnerEdgeWidth(50);
    Frames();
    // A shared outline can be cut into a ring as well: three outer and three inner points.
    EXPECT_EQ(MeshOf(shape).vertices().size(), 6);
    // Without a source the provider gives an empty mesh and no error.
    auto& empty = MakeShape(R"("class":"GUIInfoMeshProvider")");
    EXPECT_TRUE(MeshOf(empty).vertices().empty());
}

} // namespace Korvastel::CanvasUI::Polygon
