#include "engine/ui/image.h"
#include "tests/support/scene_test.h"

namespace Korvastel::GraphicTest {

using Test::Frames;

// "x,y,width,height" of each quad's place and texture coordinates.
static std::string Quads(const UIMesh& mesh) {
    std::string text;
    auto& v = mesh.vertices();
    for (size_t i = 0; i + 3 < v.size(); i += 4)
        text += Format("[{0},{1},{2},{3}|{4:0.##},{5:0.##},{6:0.##},{7:0.##}]", v[i].position.x, v[i].position.y, v[i + 2].position.x - v[i].position.x, v[i + 2].position.y - v[i].position.y,
                       v[i].uv.x, v[i].uv.y, v[i + 2].uv.x - v[i].uv.x, v[i + 2].uv.y - v[i].uv.y);
    return text;
}

class Images : public testing::Test {
protected:
    Images() {
        sprite.texture = &texture;
        sprite.rect = {20, 0, 40, 20}; // u from 0.2 to 0.6, v from 0 to 0.4
        sprite.borderLow = sprite.borderHigh = {10, 5};
    }
    Image& Make(const char* fields, Vector2 size = {100, 100}) {
        auto& image = *MakeObject(Format(R"({{"rect":{{"pivot":[0,0],"sizeDelta":[{0},{1}]}},"components":[{{"class":"Image"{2}}}]}})", size.x, size.y, fields)).Get<Image>();
        image.setSprite(&sprite);
        Frames();
        return image;
    }
    Texture texture{100, 50};
    Sprite sprite;
};

TEST_F(Images, CoverTheirRectangleInEachWay) {
    struct { const char* fields; Vector2 size; const char* quads; } cases[] = {
        {"", {100, 100}, "[0,0,100,100|0.2,0,0.4,0.4]"},
        {R"(,"preserveAspect":true)", {100, 100}, "[0,0,100,50|0.2,0,0.4,0.4]"},
        {R"(,"type":"Sliced")", {20, 10}, "[0,0,10,5|0.2,0,0.1,0.1][10,0,10,5|0.5,0,0.1,0.1][0,5,10,5|0.2,0.3,0.1,0.1][10,5,10,5|0.5,0.3,0.1,0.1]"},
        {R"(,"type":"Sliced")", {60, 5}, "[0,0,5,2.5|0.2,0,0.1,0.1][5,0,50,2.5|0.3,0,0.2,0.1][55,0,5,2.5|0.5,0,0.1,0.1][0,2.5,5,2.5|0.2,0.3,0.1,0.1][5,2.5,50,2.5|0.3,0.3,0.2,0.1][55,2.5,5,2.5|0.5,0.3,0.1,0.1]"},
        {R"(,"type":"Sliced","fillAmount":0.25)", {120, 10}, "[0,0,10,5|0.2,0,0.1,0.1][10,0,10,5|0.3,0,0.2,0.1][20,0,10,5|0.5,0,0.1,0.1][0,5,10,5|0.2,0.3,0.1,0.1][10,5,10,5|0.3,0.3,0.2,0.1][20,5,10,5|0.5,0.3,0.1,0.1]"},
        {R"(,"type":"Sliced","fillAmount":0.1)", {120, 10}, "[0,0,10,5|0.2,0,0.1,0.1][10,0,2,5|0.5,0,0.02,0.1][0,5,10,5|0.2,0.3,0.1,0.1][10,5,2,5|0.5,0.3,0.02,0.1]"},
        {R"(,"type":"Sliced","fill":"Left","fillAmount":0.05)", {120, 10}, "[114,0,6,5|0.54,0,0.06,0.1][114,5,6,5|0.54,0.3,0.06,0.1]"},
        {R"(,"type":"Sliced","fillAmount":0)", {120, 10}, ""},
        {R"(,"type":"Tiled")", {60, 20}, "[0,0,40,20|0.2,0,0.4,0.4][40,0,20,20|0.2,0,0.2,0.4]"},
        {R"(,"type":"Filled","fill":"Left","fillAmount":0.25)", {100, 10}, "[75,0,25,10|0.5,0,0.1,0.4]"},
        {R"(,"type":"Filled","fillAmount":0)", {100, 10}, ""},
        {"", {0, 10}, ""},
    };
    for (auto& c : cases) EXPECT_EQ(Quads(Make(c.fields, c.size).mesh()), c.quads) << c.fields;
}

TEST_F(Images, FillAroundTheirCentre) {
    auto& mesh = Make(R"(,"type":"Filled","fill":"Clockwise","fillAmount":0.25)").mesh();
    ASSERT_EQ(mesh.vertices().size(), 4u); // centre, top, corner, right
    EXPECT_EQ(mesh.vertices()[2].position, Vector3(100, 100));
    EXPECT_LT((mesh.vertices()[3].position - Vector3(100, 50)).magnitude(), 1e-3f);
    EXPECT_EQ(mesh.triangles(), (std::vector<uint32_t>{0, 1, 2, 0, 2, 3}));
}

TEST_F(Images, TakeTheirSpritesSize) {
    auto& image = Make("");
    sprite.pixelsPerUnit = 50;
    image.SetNativeSize();
    EXPECT_EQ(image.rectTransform().size(), Vector2(80, 40));
}

class Shift : public MeshEffect {
public:
    void ModifyMesh(UIMesh& mesh) override {
        std::vector<Vertex> stream;
        mesh.GetTriangleStream(stream);
        for (auto& vertex : stream) vertex.position = vertex.position * factor + Vector3(1, 0);
        mesh.Clear();
        mesh.AddTriangleStream(stream);
    }
    float factor = 1;
};
KORVASTEL_TYPE(Shift, "Test") { type.Field("factor", &Shift::factor); }

TEST_F(Images, ChangeByEffectsInTheirOrder) {
    auto& image = Make("");
    image.sceneObject().Add<Shift>();
    auto& twice = image.sceneObject().Add<Shift>();
    twice.factor = 2;
    Frames();
    EXPECT_EQ(image.mesh().vertices().size(), 6u);
    EXPECT_EQ(image.mesh().vertices()[0].position, Vector3(3, 0)); // (0 + 1) * 2 + 1
    twice.setEnabled(false);
    EXPECT_EQ(image.mesh().vertices()[0].position, Vector3(3, 0)); // until the frame's pass
    Frames();
    EXPECT_EQ(image.mesh().vertices()[0].position, Vector3(1, 0));
    image.rectTransform().setPivot({1, 0});
    image.RebuildMesh();
    EXPECT_EQ(image.mesh().vertices()[0].position, Vector3(-99, 0));
}

} // namespace Korvastel::GraphicTest
