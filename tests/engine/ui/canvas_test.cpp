#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/draw_list.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer_dispatcher.h"
#include "engine/ui/text.h"
#include "tests/support/scene_test.h"

namespace Korvastel::CanvasTest {

using Test::Frames;

static RectTransform& RectOf(SceneObject& object) { return static_cast<RectTransform&>(object.transform()); }

struct Drawn {
    DrawList list;
    Drawn() {
        Frames();
        DrawHook::DrawAll(list, nullptr);
    }
    // The box around each call's triangles.
    std::vector<Rect> places() const {
        std::vector<Rect> found;
        for (auto& call : list.calls()) {
            Bounds box{list.vertices()[list.indices()[call.firstIndex]].position, {}};
            for (uint32_t i = 0; i < call.indexCount; ++i) box.Encapsulate(list.vertices()[list.indices()[call.firstIndex + i]].position);
            found.push_back(Rect::FromCorners(box.min().xy(), box.max().xy()));
        }
        return found;
    }
};

TEST(Canvas, CoversEveryScreen) {
    struct { int width, height; float match; float scale; } cases[] = {{1080, 1920, 0.5f, 1}, {540, 1920, 0, 0.5f}, {540, 1920, 1, 1}, {540, 3840, 0.5f, 1}, {2160, 3840, 0.5f, 2}, {540, 3840, -1, 0.5f}, {2160, 1920, -1, 1}};
    auto& root = MakeObject(R"({"name":"ui","rect":{},"components":[{"class":"Canvas","match":0}]})");
    for (auto& c : cases) {
        auto& canvas = MakeObject(Format(R"({{"name":"ui","rect":{{}},"components":[{{"class":"Canvas","match":{0}}}]}})", c.match));
        Screen::SetSize(c.width, c.height);
        Frames();
        EXPECT_FLOAT_EQ(canvas.transform().localScale().x, c.scale);
        EXPECT_FLOAT_EQ(RectOf(canvas).size().x * c.scale, static_cast<float>(c.width));
        EXPECT_EQ(canvas.transform().ToWorld(RectOf(canvas).rect().min()), Vector3());
    }
    EXPECT_EQ(root.transform().localScale().x, 2);
}

TEST(Canvas, DrawsInHierarchyOrderWhatIsSwitchedOn) {
    Screen::SetSize(1080, 1920);
    auto& root = MakeObject(R"({"name":"ui","rect":{},"components":[{"class":"Canvas"}],"children":[
        {"name":"back","rect":{"anchorMin":[0,0],"anchorMax":[0,0],"pivot":[0,0],"sizeDelta":[100,50]},"components":[{"class":"Image","color":"FF0000"}],"children":[
            {"name":"plain","children":[{"name":"deep","rect":{"position":[50,25],"sizeDelta":[10,10]},"components":[{"class":"Image","color":"00FF00"},{"class":"CanvasGroup","alpha":0.5}]}]}]},
        {"name":"window","rect":{"anchorMin":[0,0],"anchorMax":[0,0],"pivot":[0,0],"position":[200,0],"sizeDelta":[100,100]},"components":[{"class":"Mask"}],"children":[
            {"name":"wide","rect":{"sizeDelta":[500,50]},"components":[{"class":"Image"}]},
            {"name":"inner","rect":{"position":[50,0]},"components":[{"class":"Mask"}],"children":[{"name":"dot","rect":{},"components":[{"class":"Image"}]}]}]},
        {"name":"other","rect":{"anchorMin":[0,0],"anchorMax":[1,1],"sizeDelta":[0,0]},"components":[{"class":"Canvas"}],"children":[{"name":"late","rect":{"anchorMin":[0,0],"anchorMax":[0,0],"pivot":[0,0],"sizeDelta":[30,30]},"components":[{"class":"Image"}]}]}]})");
    MakeObject(R"({"name":"below","rect":{},"components":[{"class":"Canvas","order":-1}],"children":[{"name":"first","rect":{"anchorMin":[0,0],"anchorMax":[0,0],"pivot":[0,0],"sizeDelta":[7,7]},"components":[{"class":"Image"}]}]})");
    Drawn all;
    EXPECT_EQ(all.list.vertices()[0].position, Vector3());
    EXPECT_EQ(all.list.vertices()[2].position, Vector3(7, 7));
    EXPECT_EQ(all.list.vertices()[4].color, Color32(255, 0, 0));
    EXPECT_EQ(all.list.vertices()[8].color, Color32(0, 255, 0, 128));
    ASSERT_EQ(all.list.calls().size(), 4u); // what is next to each other and not cut otherwise is one call
    EXPECT_EQ(all.list.calls()[1].look.clip, Rect(200, 0, 100, 100));
    EXPECT_EQ(all.list.calls()[2].look.clip, Rect(250, 0, 50, 100));
    EXPECT_EQ(all.places()[3], Rect(0, 0, 30, 30));

    root.FindChild("other")->Get<Canvas>()->setEnabled(false);
    root.FindChild("window")->SetActive(false);
    EXPECT_EQ(Drawn().places(), std::vector<Rect>{Rect(0, 0, 100, 50)});
    root.Get<Canvas>()->setEnabled(false);
    EXPECT_EQ(Drawn().places(), std::vector<Rect>{Rect(0, 0, 7, 7)});
}

TEST(Canvas, JoinsCallsAcrossWhatTouchesNeither) {
    Screen::SetSize(1080, 1920);
    auto& root = MakeObject(R"({"name":"ui","rect":{},"components":[{"class":"Canvas"}]})");
    Material material;
    std::vector<Graphic*> signs;
    for (int i = 0; i < 4; ++i)
        for (const char* kind : {"plate", "sign"}) {
            auto& object = MakeObject(Format(R"({{"name":"{0}","rect":{{"position":[{1},0],"sizeDelta":[50,50]}},"components":[{{"class":"Image"}}]}})", kind, i * 100), &root);
            if (std::string_view(kind) == "plate") continue;
            signs.push_back(object.Get<Graphic>());
            signs.back()->setMaterial(&material);
        }
    EXPECT_EQ(Drawn().list.calls().size(), 2u);
    RectOf(signs[1]->sceneObject()).setAnchoredPosition({200, 0}); // below the third plate
    EXPECT_EQ(Drawn().list.calls().size(), 4u);
}

TEST(Canvas, ForgetsWhatAnOpaquePictureHides) {
    Screen::SetSize(1080, 1920);
    auto& root = MakeObject(R"({"name":"ui","rect":{},"components":[{"class":"Canvas"}],"children":[
        {"name":"below","rect":{},"components":[{"class":"Image"}]},
        {"name":"back","rect":{"anchorMin":[0,0],"anchorMax":[1,1],"sizeDelta":[0,0]},"components":[{"class":"Image"},{"class":"CanvasGroup"}]},
        {"name":"above","rect":{},"components":[{"class":"Image"}]}]})");
    auto& back = *root.FindChild("back");
    auto hides = [] {
        Drawn all;
        EXPECT_EQ(all.list.vertices().size(), all.list.hidesAll() ? 8u : 12u);
        return all.list.hidesAll();
    };
    EXPECT_TRUE(hides());
    back.Get<CanvasGroup>()->setAlpha(0.99f);
    EXPECT_FALSE(hides());
    back.Get<CanvasGroup>()->setAlpha(1);
    RectOf(back).setSizeDelta({-1, 0});
    EXPECT_FALSE(hides());
    RectOf(back).setSizeDelta({3000, 1000});
    back.transform().setLocalEuler({0, 0, 45}); // the box around it still covers the screen
    EXPECT_FALSE(hides());
}

TEST(Canvas, StandsInTheScene) {
    Screen::SetSize(200, 200);
    auto& camera = *MakeObject(R"({"name":"camera","position":[0,0,-10],"components":[{"class":"Camera","isMain":true,"orthographic":true,"halfHeight":1}]})").Get<Camera>();
    auto& board = MakeObject(R"({"name":"board","rect":{"position":[0.5,0,3],"sizeDelta":[100,50]},"scale":[0.01,0.01,0.01],"components":[{"class":"Canvas","mode":"Scene"},{"class":"Image"},{"class":"Mask"}],
        "children":[{"name":"wide","rect":{"sizeDelta":[500,10]},"components":[{"class":"Image"}]}]})");
    Frames();
    DrawList list;
    DrawHook::DrawAll(list, nullptr);
    EXPECT_TRUE(list.calls().empty());
    DrawHook::DrawAll(list, &camera);
    ASSERT_EQ(list.calls().size(), 2u);
    EXPECT_EQ(list.vertices()[0].position, Vector3(0, -0.25f, 3));
    EXPECT_EQ(list.calls()[1].look.clip, Rect(100, 75, 100, 50));

    Vector2 point;
    EXPECT_TRUE(Canvas::FromScreen({175, 110}, RectOf(board), point));
    EXPECT_LT((point - Vector2(25, 10)).magnitude(), 1e-3f);
    std::vector<Graphic*> hits;
    PointerDispatcher::FindHits({175, 100}, hits);
    EXPECT_EQ(hits.size(), 2u);
    PointerDispatcher::FindHits({90, 100}, hits);
    EXPECT_EQ(hits.size(), 0u);
    camera.transform().setEuler({0, 180, 0}); // it looks away
    EXPECT_FALSE(Canvas::FromScreen({175, 110}, RectOf(board), point));
}

TEST(Canvas, GoesOnWithoutWhatHasNoRectangle) {
    Log::Capture log;
    MakeObject(R"({"name":"ui","rect":{},"components":[{"class":"Canvas"}],"children":[{"name":"plain","components":[{"class":"Image"},{"class":"VerticalLayoutGroup"}]},{"name":"good","rect":{},"components":[{"class":"Image"}]}]})");
    EXPECT_EQ(Drawn().places().size(), 1u);
    EXPECT_EQ(log.text(), "/ui/plain: plain (Image) needs a \"rect\" and stays off without.\n/ui/plain: plain (VerticalLayoutGroup) needs a \"rect\" and stays off without.\n");
}

class HierarchyProbe : public Component {
public:
    void OnCanvasHierarchyChanged() override { ++told; }
    void OnParentChanged() override { ++told; }
    int told = 0;
};
KORVASTEL_TYPE(HierarchyProbe, "Test") {}

TEST(Canvas, ShowsTheSameLettersWhenTheirTextureHasGrown) {
    auto& text = *MakeObject(R"({"name":"text","rect":{},"components":[{"class":"Canvas"},{"class":"Text","text":"a"}]})").Get<Text>();
    auto corner = [&] { // of the letter in the texture, in pixels
        Frames();
        return text.mesh().vertices().at(1).uv * Font::atlas().size().x;
    };
    Vector2 before = corner();
    float size = Font::atlas().size().x;
    TextGenerator other;
    for (TextSettings settings; Font::atlas().size().x == size; ++settings.size) other.Generate("b", settings);
    EXPECT_EQ(corner(), before);
}

TEST(Canvas, TellsWhatIsBelowWhenItIsSwitched) {
    auto& root = MakeObject(R"({"name":"ui","rect":{},"components":[{"class":"Canvas"}],"children":[
        {"name":"inner","rect":{},"components":[{"class":"Canvas"}],"children":[{"name":"leaf","rect":{},"components":[{"class":"HierarchyProbe"}]}]}]})");
    auto& inner = *root.FindChild("inner");
    auto& probe = *inner.GetBelow<HierarchyProbe>();
    EXPECT_EQ(&inner.Get<Canvas>()->rootCanvas(), root.Get<Canvas>());
    root.Get<Canvas>()->setEnabled(false);
    EXPECT_EQ(probe.told, 1);
    inner.SetParent(nullptr);
    EXPECT_EQ(probe.told, 2);
    EXPECT_TRUE(inner.Get<Canvas>()->isRoot());
    EXPECT_EQ(RectOf(inner).size(), RectOf(root).size()); // it covers the screen now
}

} // namespace Korvastel::CanvasTest
