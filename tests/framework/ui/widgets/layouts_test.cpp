/*
 * Builds layout groups from JSON, lets a frame pass and compares where the children ended up with
 * places worked out by hand. MakeGroup and the helpers Children and PlacesIn do this for grids and
 * weighted groups, with places counted from the upper left corner and downwards. Circular layouts
 * are checked by angle and position, and sliders by the rectangle they cover.
 */
#include "engine/ui/layout_element.h"
#include "engine/ui/layout_group.h"
#include "framework/ui/widgets/layouts/grid_layout_group.h"
#include "tests/framework/ui/widgets/places.h"

namespace Korvastel::CanvasUI::Layout {

using Test::Children;
using Test::Frames;
using Test::PlacesIn;
using Test::RectOf;

// The component text must bring its own braces and may hold several components with commas between
// them, while children is the whole "children" member. The frame that runs here is what lays the
// group out, so callers can read places at once.
static SceneObject& MakeGroup(Vector2 size, const std::string& component, const std::string& children) {
    auto& group = MakeObject(Format(R"({{"name":"group","rect":{{"sizeDelta":[{0},{1}]}},"components":[{2}],{3}}})", size.x, size.y, component, children));
    Frames();
    return group;
}

TEST(Grids, PlaceTheirCells) {
    const std::string better = R"("class":"BetterGridLayoutGroup",)", offsets = R"("class":"GridLayoutGroupWithOffsets",)";
    const std::string twoColumns = R"("m_Constraint":"FixedColumnCount","m_ConstraintCount":2)", threeColumns = R"("m_Constraint":"FixedColumnCount","m_ConstraintCount":3)";
    const std::string centered = R"(,"childAlignment":"MiddleCenter")", staggered = R"(,"m_offsetHorizontal":true)";
    struct Case {
        Vector2 size;
        std::string grid;
        int count;
        const char* places;
    };
    // Cells are 100 by 100 unless set. Five centred cells in two columns make a block of 200 by
    // 300, which starts at 50 50; BetterGridLayoutGroup also centres the last row by itself, hence
    // 100 250. At a width of 330 a third column would end at 335, so two remain. A spacing of -100
    // makes the step zero and must not be divided by. A row count of 0 works as 1. Staggered rows
    // start half a step further in, 50 or with the spacing 55, and hold one cell less.
    for (auto& [size, grid, count, places] : std::initializer_list<Case>{
             {{300, 400}, better + twoColumns + centered, 5, "50 50, 150 50, 50 150, 150 150, 100 250"},
             {{300, 400}, better + twoColumns + centered + R"(,"m_StartCorner":"UpperRight")", 3, "150 100, 50 100, 100 200"},
             {{300, 400}, better + twoColumns + R"(,"m_StartCorner":"LowerLeft")", 3, "0 100, 100 100, 0 0"},
             {{300, 400}, better + twoColumns + R"(,"m_StartAxis":"Vertical")", 5, "0 0, 0 100, 0 200, 100 0, 100 100"},
             {{330, 400}, better + R"("m_Spacing":[15,5],"padding":{"left":5,"top":7})", 4, "5 7, 120 7, 5 112, 120 112"},
             {{300, 400}, better + R"("m_Spacing":[-100,0])", 2, "0 0, 0 0"},
             {{300, 400}, better + R"("m_Constraint":"FixedRowCount","m_ConstraintCount":0)", 2, "0 0, 100 0"},
             {{300, 400}, better + R"("m_Constraint":"FixedRowCount","m_ConstraintCount":2)", 5, "0 0, 100 0, 200 0, 0 100, 100 100"},
             {{300, 400}, offsets + twoColumns + centered, 3, "50 100, 150 100, 50 200"}, // the grid is aligned as a whole
             {{300, 400}, offsets + threeColumns + staggered, 6, "0 0, 100 0, 200 0, 50 100, 150 100, 0 200"},
             {{300, 400}, offsets + threeColumns + staggered + centered, 6, "0 100, 100 100, 200 100, 50 200, 150 200, 0 300"},
             {{300, 400}, offsets + threeColumns + staggered + R"(,"m_includeSpace":true,"m_CellSize":[100,80],"m_Spacing":[10,10])", 4, "0 0, 110 0, 220 0, 55 95"}}) {
        // The cases share one assertion, so the settings are put into the message of a failure.
        SCOPED_TRACE(grid);
        EXPECT_EQ(PlacesIn(MakeGroup(size, "{" + grid + "}", Children(count))), places);
    }
}

TEST(Grids, AskForTheRoomOfAllRows) {
    // Second case: nine cells in four columns need three rows. The width is 3 + 4 * 100 + 3 * 10 =
    // 433 and the height 5 + 3 * 100 + 2 * 20 = 345. Third case: five cells in two rows need three
    // columns.
    struct { const char* grid; int count; Vector2 size; } cases[] = {
        {R"("class":"BetterGridLayoutGroup")", 5, {300, 200}}, // three columns for about as many rows
        {R"("class":"BetterGridLayoutGroup","m_Constraint":"FixedColumnCount","m_ConstraintCount":4,"m_Spacing":[10,20],"padding":{"top":5,"left":3})", 9, {433, 345}},
        {R"("class":"BetterGridLayoutGroup","m_Constraint":"FixedRowCount","m_ConstraintCount":2)", 5, {300, 200}},
        {R"("class":"GridLayoutGroupWithOffsets","m_offsetHorizontal":true,"m_Constraint":"FixedColumnCount","m_ConstraintCount":3)", 7, {300, 300}},
    };
    for (auto& [grid, count, size] : cases) {
        // The fitter gives the group the size its grid prefers, so the 50 by 50 it starts with
        // must not show in the result.
        auto& group = MakeGroup({50, 50}, Format(R"({{{0}}},{{"class":"ContentSizeFitter","width":"Preferred","height":"Preferred"}})", grid), Children(count));
        EXPECT_EQ(RectOf(group).size(), size) << grid;
    }
}

TEST(Grids, FollowTheirSettings) {
    auto& group = MakeGroup({300, 300}, R"({"class":"BetterGridLayoutGroup"})", Children(4));
    auto& grid = *group.Get<BaseGridLayoutGroup>();
    grid.setConstraint(BaseGridLayoutGroup::Constraint::FixedColumnCount);
    // The setter raises this to 1, since a grid can't have fewer columns than one. The four cells
    // then stand in a single column, 30 apart.
    grid.setConstraintCount(-5);
    grid.setCellSize({20, 30});
    EXPECT_EQ(grid.constraintCount(), 1);
    Frames();
    EXPECT_EQ(PlacesIn(group), "0 0, 0 30, 0 60, 0 90");
}

TEST(CircularLayouts, TurnTheirChildrenOutwards) {
    // Half of 200 is the radius, 100. The second of four children is a quarter turn clockwise from
    // the top, at 100 0 and turned by 270. Its width is its share of the circumference: 2 * pi *
    // 100 / 4 = 157.08.
    auto& wheel = MakeGroup({200, 200}, R"({"class":"WheelLayout"})", Children(4));
    auto& second = RectOf(wheel, "1");
    EXPECT_NEAR(second.anchoredPosition().x, 100, 0.001);
    EXPECT_NEAR(second.anchoredPosition().y, 0, 0.001);
    EXPECT_NEAR(second.size().x, 157.08, 0.01);
    EXPECT_NEAR(second.localEuler().z, 270, 0.001);

    // The first child gets the base offset of 10 and the next active one stands 90 degrees
    // further. The inactive one in between keeps its own rotation of 7.
    auto& fan = MakeObject(R"({"name":"fan","components":[{"class":"CircleLayoutViaRotation","baseOffset":10,"multiplier":2}],
        "children":[{"name":"a"},{"name":"off","active":false,"rotation":[0,0,7]},{"name":"b"}]})");
    Frames();
    EXPECT_NEAR(fan.FindChild("a")->transform().localEuler().z, 10, 0.001);
    EXPECT_NEAR(fan.FindChild("off")->transform().localEuler().z, 7, 0.001);
    EXPECT_NEAR(fan.FindChild("b")->transform().localEuler().z, 100, 0.001);
}

TEST(StretchedLayouts, ShareTheirRectangleByWeight) {
    // A child without a LayoutElement weighs 1. Weights 1, 2 and 1 split a width of 400 into 100,
    // 200 and 100. A weight of -1 counts as 0, so b gets two thirds, 266.67. In mode None the
    // height is shared instead, 33.33 each, and the first child is the lowest.
    struct { const char *mode, *firstWidth, *places; } cases[] = {
        {"Horizontal", "1", "0 0, 100 0, 300 0"}, {"Horizontal", "-1", "0 0, 0 0, 266.67 0"}, {"None", "1", "0 66.67, 0 33.33, 0 0"}};
    for (auto& [mode, width, places] : cases) {
        auto& group = MakeGroup({400, 100}, Format(R"({{"class":"StretchLayoutGroup","mode":"{0}"}})", mode),
                                Format(R"("children":[{{"name":"a","rect":{{}},"components":[{{"class":"LayoutElement","width":{{"flexible":{0}}},"height":{{"flexible":1}}}}]}},
            {{"name":"b","rect":{{}},"components":[{{"class":"LayoutElement","width":{{"flexible":2}},"height":{{"flexible":1}}}}]}},{{"name":"c","rect":{{}}}}])", width));
        EXPECT_EQ(PlacesIn(group), places) << mode << ' ' << width;
    }
}

TEST(StretchedLayouts, ASliderCoversItsPart) {
    // 25 of 100 covers a quarter of the 200 units, 50. From top to bottom the quarter is 25 high
    // and starts at 75, as y grows upwards here. A value above the largest fills the frame. With
    // minValue 1 the range is empty, and the bar gets no width rather than a division by zero.
    struct { const char* slider; Rect place; } cases[] = {
        {R"("value":25,"maxValue":100)", {0, 0, 50, 100}},       {R"("value":0.25,"direction":"RightToLeft")", {150, 0, 50, 100}},
        {R"("value":0.25,"direction":"TopToBottom")", {0, 75, 200, 25}}, {R"("value":7)", {0, 0, 200, 100}},
        {R"("value":1,"minValue":1)", {0, 0, 0, 100}}};
    for (auto& [slider, place] : cases) {
        // Both pivots are in the lower left corner, so the bar's local position is the corner of
        // its rectangle. No frame is run: the slider must have set its place by the time the
        // object is made.
        auto& frame = MakeObject(Format(
            R"({{"name":"frame","rect":{{"pivot":[0,0],"sizeDelta":[200,100]}},"children":[{{"name":"bar","rect":{{"pivot":[0,0],"sizeDelta":[0,0]}},"components":[{{"class":"SimpleSlider",{0}}}]}}]}})", slider));
        auto& bar = RectOf(frame, "bar");
        EXPECT_EQ(Rect(bar.localPosition().xy(), bar.size()), place) << slider;
    }
}

} // namespace Korvastel::CanvasUI::Layout
