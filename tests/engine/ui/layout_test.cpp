#include "engine/ui/layout_group.h"
#include "tests/support/scene_test.h"

namespace Korvastel::LayoutTest {

using Test::Frames;

static RectTransform& RectOf(SceneObject& object, std::string_view path = {}) {
    return static_cast<RectTransform&>((path.empty() ? &object : object.FindChild(path))->transform());
}
// In the parent's space, from its lower left corner.
static Rect PlaceOf(SceneObject& root, std::string_view path) {
    auto& rect = RectOf(root, path);
    return {rect.localPosition().xy() + rect.rect().min() - rect.parentRect()->rect().min(), rect.size()};
}

// Wants 1000 square units: the narrower, the higher. Counts how often it is asked.
class Pulp : public UIComponent, public virtual ILayoutElement {
public:
    void CalculateHorizontalInput() override { ++asked; }
    void CalculateVerticalInput() override { _height = 1000 / std::max(rectTransform().size().x, 1.0f); }
    LayoutSize layoutSize(int axis) const override { return axis == 0 ? LayoutSize{10, 100, -1} : LayoutSize{_height, -1, -1}; }
    int asked = 0;
private:
    float _height = 0;
};
KORVASTEL_TYPE(Pulp, "Test") {}

TEST(Layout, SharesTheRoomOfARow) {
    struct { float width; const char* group; Rect first, second; } cases[] = {
        // The second wants at least 20 and best 60, the first 10 to 40 and all that is left.
        {200, R"("spacing":10,"padding":{"left":5,"right":15,"top":2})", {5, 0, 110, 98}, {125, 0, 60, 98}},
        {130, R"("spacing":10,"padding":{"left":5,"right":15})", {5, 0, 40, 100}, {55, 0, 60, 100}},
        {95, R"("spacing":10,"padding":{"left":5,"right":15})", {5, 0, 25, 100}, {40, 0, 40, 100}},
        {20, R"("spacing":10)", {0, 0, 10, 100}, {20, 0, 20, 100}},
        {200, R"("expandWidth":true)", {0, 0, 90, 100}, {90, 0, 110, 100}},
        {200, R"("controlWidth":false,"controlHeight":false,"childAlignment":"LowerRight")", {140, 0, 30, 30}, {170, 0, 30, 30}},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.group);
        auto& row = MakeObject(Format(R"({{"name":"row","rect":{{"sizeDelta":[{0},100]}},"components":[{{"class":"HorizontalLayoutGroup",{1}}}],"children":[
            {{"name":"a","rect":{{"sizeDelta":[30,30]}},"components":[{{"class":"LayoutElement","width":{{"min":10,"preferred":40,"flexible":1}},"height":{{"flexible":1}}}}]}},
            {{"name":"hidden","active":false,"rect":{{}}}},
            {{"name":"free","rect":{{}},"components":[{{"class":"LayoutElement","ignoreLayout":true}}]}},
            {{"name":"b","rect":{{"sizeDelta":[30,30]}},"components":[{{"class":"LayoutElement","width":{{"min":20,"preferred":60}},"height":{{"flexible":1}}}}]}}]}})", c.width, c.group));
        Frames();
        EXPECT_EQ(PlaceOf(row, "a"), c.first);
        EXPECT_EQ(PlaceOf(row, "b"), c.second);
    }
}

TEST(Layout, ARowIsAsWideAsItsChildrenWhoseAnchorsWereApart) {
    auto& row = MakeObject(R"({"name":"row","rect":{"sizeDelta":[200,100]},"components":[{"class":"HorizontalLayoutGroup","spacing":10},{"class":"ContentSizeFitter","width":"Preferred"}],
        "children":[{"name":"a","rect":{"anchorMin":[0,0],"anchorMax":[0.5,1],"sizeDelta":[0,0]}},{"name":"b","rect":{"sizeDelta":[30,30]}}]})");
    Frames();
    EXPECT_EQ(RectOf(row).size().x, 140);
    EXPECT_EQ(PlaceOf(row, "a").width, 100);
    EXPECT_EQ(PlaceOf(row, "b").x, 110);
}

class Column : public testing::Test {
protected:
    SceneObject& column = MakeObject(R"({"name":"column","rect":{"sizeDelta":[100,0],"pivot":[0.5,1]},
        "components":[{"class":"VerticalLayoutGroup"},{"class":"ContentSizeFitter","height":"Preferred"}],"children":[
        {"name":"a","rect":{},"components":[{"class":"VerticalLayoutGroup"}],"children":[{"name":"text","rect":{},"components":[{"class":"Pulp"}]}]},
        {"name":"b","rect":{},"components":[{"class":"Pulp"}]}]})");
    Pulp& first = *column.FindChild("a/text")->Get<Pulp>();
    Pulp& second = *column.FindChild("b")->Get<Pulp>();
};

TEST_F(Column, KnowsTheWidthsBeforeTheHeights) {
    Frames();
    EXPECT_EQ(RectOf(column).size(), Vector2(100, 20));
    EXPECT_EQ(PlaceOf(column, "a"), Rect(0, 10, 100, 10));
    EXPECT_EQ(PlaceOf(column, "b"), Rect(0, 0, 100, 10));
    RectOf(column).SetSize(0, 50);
    Frames();
    EXPECT_EQ(RectOf(column).size(), Vector2(50, 40));
    EXPECT_EQ(PlaceOf(column, "a/text"), Rect(0, 0, 50, 20));
}

TEST_F(Column, LaysOutOnlyWhatIsMarked) {
    Frames(3);
    EXPECT_EQ(first.asked, 1);
    LayoutRebuilder::MarkForRebuild(first.rectTransform());
    EXPECT_EQ(first.asked, 1);
    Frames();
    EXPECT_EQ(first.asked, 2);
    EXPECT_EQ(second.asked, 1);

    column.FindChild("a")->SetActive(false);
    LayoutRebuilder::RebuildNow(RectOf(column));
    EXPECT_EQ(RectOf(column).size().y, 10);
    column.FindChild("a")->SetActive(true);
    column.FindChild("a")->setSiblingIndex(-1);
    Frames();
    EXPECT_EQ(PlaceOf(column, "a"), Rect(0, 0, 100, 10));
    column.FindChild("a")->SetParent(nullptr);
    Frames();
    EXPECT_EQ(RectOf(column).size().y, 10);
}

TEST_F(Column, TellsListenersWhenEverythingStands) {
    float seen = 0;
    column.FindChild("a")->Get<LayoutGroup>()->laidOut.Add([&] { seen = RectOf(column).size().y; });
    Frames();
    EXPECT_EQ(seen, 20);
}

// Ends with the size that it had.
class Restless : public UIComponent, public virtual ILayoutSelfController {
public:
    void SetHorizontalLayout() override {
        float width = rectTransform().size().x;
        for (float size : {width + 50, width}) rectTransform().SetSize(0, size);
        ++layouts;
    }
    void SetVerticalLayout() override {}
    int layouts = 0;
};
KORVASTEL_TYPE(Restless, "Test") {}

TEST_F(Column, IsLaidOutOnceWhereNothingComesOutOtherwise) {
    auto& restless = column.FindChild("b")->Add<Restless>();
    Frames();
    EXPECT_EQ(restless.layouts, 1);
}

// Sizes itself otherwise than the group around it does.
class Stubborn : public UIComponent, public virtual ILayoutSelfController {
public:
    void SetHorizontalLayout() override {
        rectTransform().SetSize(0, 33);
        ++layouts;
    }
    void SetVerticalLayout() override {}
    int layouts = 0;
};
KORVASTEL_TYPE(Stubborn, "Test") {}

TEST_F(Column, EndsAQuarrelOverASize) {
    auto& stubborn = column.FindChild("b")->Add<Stubborn>();
    Frames();
    int layouts = stubborn.layouts;
    EXPECT_LT(layouts, 4);
    EXPECT_EQ(PlaceOf(column, "b").width, 33);
    Frames(3);
    EXPECT_EQ(stubborn.layouts, layouts);
}

} // namespace Korvastel::LayoutTest
