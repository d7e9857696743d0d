#include "engine/ui/rect_transform.h"
#include "tests/support/scene_test.h"

namespace Korvastel::RectTransformTest {

class SizeProbe : public Component {
public:
    void OnRectChanged() override {
        auto& rect = static_cast<RectTransform&>(transform());
        seen += ToText(Value(rect.size().x)) + 'x' + ToText(Value(rect.size().y)) + ' ';
        if (act) std::exchange(act, nullptr)(rect);
    }
    std::string seen;
    std::function<void(RectTransform&)> act;
};
KORVASTEL_TYPE(SizeProbe, "Test") {}

static RectTransform& RectOf(const SceneObject& object) { return static_cast<RectTransform&>(object.transform()); }

class Rects : public testing::Test {
protected:
    SceneObject& root = MakeObject(R"({"name":"root","rect":{"sizeDelta":[400,200]},"children":[
        {"name":"corner","rect":{"anchorMin":[1,0],"anchorMax":[1,0],"pivot":[1,0],"position":[-10,5],"sizeDelta":[40,20]}},
        {"name":"wide","components":[{"class":"SizeProbe"}],"rect":{"anchorMin":[0,0],"anchorMax":[1,1],"sizeDelta":[-20,-10]},"children":[
            {"name":"half","rect":{"anchorMin":[0,0],"anchorMax":[0.5,1],"sizeDelta":[0,0]}}]}]})");
    RectTransform& top = RectOf(root);
    RectTransform& corner = RectOf(*root.FindChild("corner"));
    RectTransform& wide = RectOf(*root.FindChild("wide"));
    RectTransform& half = RectOf(*root.FindChild("wide/half"));
    SizeProbe& probe = *wide.sceneObject().Get<SizeProbe>();
};

TEST_F(Rects, HangAtTheirAnchorsRightAfterEveryWrite) {
    EXPECT_EQ(corner.rect(), Rect(-40, 0, 40, 20));
    EXPECT_EQ(corner.localPosition(), Vector3(190, -95, 0));
    EXPECT_EQ(half.size(), Vector2(190, 190));
    EXPECT_EQ(half.position(), Vector3(-95, 0, 0));
    EXPECT_EQ(probe.seen, "");

    top.setSizeDelta({600, 100});
    EXPECT_EQ(corner.position(), Vector3(290, -45, 0));
    EXPECT_EQ(half.size(), Vector2(290, 90));
    top.setPivot({0, 0});
    EXPECT_EQ(corner.position(), Vector3(590, 5, 0));
    EXPECT_EQ(wide.anchoredPosition(), Vector2());
    EXPECT_EQ(probe.seen, "580x90 ");

    corner.setPosition({0, 0, 3});
    EXPECT_EQ(corner.anchoredPosition(), Vector2(-600, 0));
    EXPECT_EQ(corner.localPosition().z, 3);
    wide.setOffsetMin({50, 0});
    wide.setOffsetMax({-50, -30});
    EXPECT_EQ(wide.size(), Vector2(500, 70));
    EXPECT_EQ(wide.position(), Vector3(300, 35, 0));
    EXPECT_EQ(wide.offsetMin(), Vector2(50, 0));
    wide.SetSize(0, 30);
    EXPECT_EQ(wide.size(), Vector2(30, 70));
    wide.setSizeDelta({NAN, 1});
    EXPECT_EQ(wide.size(), Vector2(30, 70));
}

TEST_F(Rects, HandlersMayWriteTheRectangleAgain) {
    probe.act = [](RectTransform& rect) { rect.SetSize(1, 50); };
    top.setSizeDelta({600, 200});
    EXPECT_EQ(probe.seen, "580x190 580x50 ");
    EXPECT_EQ(half.size(), Vector2(290, 50));
    probe.act = [](RectTransform& rect) { rect.sceneObject().DestroyNow(); };
    top.setSizeDelta({500, 200});
    EXPECT_EQ(root.children().size(), 1u);
}

TEST_F(Rects, FollowANewParent) {
    auto& plain = SceneObject::Create("plain", &root);
    wide.sceneObject().SetParent(&plain, Keep::Local); // no rectangle: its anchors span nothing
    EXPECT_EQ(wide.size(), Vector2(-20, -10));
    EXPECT_EQ(wide.localPosition(), Vector3());
    corner.sceneObject().SetParent(&wide.sceneObject());
    EXPECT_EQ(corner.position(), Vector3(190, -95, 0));
    half.sceneObject().SetParent(&root, Keep::Nothing);
    EXPECT_EQ(half.position(), Vector3());
    EXPECT_EQ(half.size(), Vector2(200, 200));

    auto& copy = SceneObject::Copy(corner.sceneObject(), &root);
    EXPECT_EQ(RectOf(copy).anchoredPosition(), corner.anchoredPosition());
    EXPECT_EQ(RectOf(copy).size(), Vector2(40, 20));
}

} // namespace Korvastel::RectTransformTest
