#include "engine/ui/layout.h"
#include "tests/framework/ui/widgets/places.h"

namespace Korvastel::CanvasUI::Fitter {

using Test::Frames;
using Test::RectOf;

static std::string Describe(const RectTransform& rect) {
    return Format("{0:0.##} x {1:0.##} at {2:0.##} {3:0.##}, scale {4:0.##} {5:0.##}", rect.size().x, rect.size().y, rect.anchoredPosition().x, rect.anchoredPosition().y,
                  rect.localScale().x, rect.localScale().y);
}

TEST(Fitters, FitTheirRectangle) {
    struct { const char *fitter, *fitted; } cases[] = {
        {R"("class":"UIFillInFreeSpaceFitter","mode":"Vertical","deltaSize":[0,-10],"resetPosition":true)", "30 x 140 at 5 0, scale 0.5 0.5"},
        {R"("class":"UIMinMaxSizeFitter","directionMode":"Both","deltaSize":[-20,0],"minSize":[100,250],"maxSize":[370,400],"anchoredPosition":[1,2])", "370 x 250 at 1 2, scale 0.5 0.5"},
        {R"("class":"UIMinMaxSizeFitter","directionMode":"Horizontal","useMax":false)", "400 x 40 at 0 6, scale 0.5 0.5"},
        {R"("class":"UIRotatedFitter","resetPosition":true)", "200 x 400 at 0 0, scale 0.5 0.5"},
        {R"("class":"UISaveSizeAndScaleFitter")", "100 x 100 at 5 6, scale 2 2"},
        {R"("class":"UISaveSizeAndScaleFitter","separateScale":true)", "100 x 100 at 5 6, scale 4 2"},
        {R"("class":"UIScaleFitter","mode":"StretchScale")", "30 x 40 at 5 6, scale 5 5"},
        {R"("class":"UIScaleFitter","mode":"StretchSize","deltaSize":[10,0])", "820 x 400 at 5 6, scale 0.5 0.5"},
        {R"("class":"UISizeByChildrenFitter","directionMode":"Horizontal","targetSize":[300,50])", "0 x 40 at 5 6, scale 0.5 0.5"},
        {R"("class":"UIStretchFitter","stretchMode":"Vertical","target":"../Other","deltaSize":[0,10])", "30 x 60 at 5 6, scale 0.5 0.5"},
        {R"("class":"UIAnchoredPositionFitter","direction":"Vertical","anchoredPosition":[1,2])", "30 x 40 at 5 2, scale 0.5 0.5"},
        {R"("class":"UIScaleToSizeFitter","direction":"Both","root":"../Other")", "200 x 100 at 5 6, scale 0.5 0.5"},
    };
    for (auto& [fitter, fitted] : cases) {
        auto& parent = MakeObject(Format(R"({{"name":"parent","rect":{{"sizeDelta":[400,200]}},"children":[{{"name":"Other","rect":{{"sizeDelta":[100,50]}}}},
            {{"name":"Off","active":false,"rect":{{}}}},{{"name":"fitted","rect":{{"sizeDelta":[30,40],"position":[5,6]}},"scale":[0.5,0.5,1],"components":[{{{0}}}]}}]}})", fitter));
        Frames(2);
        EXPECT_EQ(Describe(RectOf(parent, "fitted")), fitted) << fitter;
    }
}

TEST(Fitters, FollowWhatIsAroundThemInTheSameFrame) {
    auto& column = MakeObject(R"({"name":"column","rect":{"sizeDelta":[200,400]},"components":[{"class":"VerticalLayoutGroup"}],"children":[
        {"name":"Head","rect":{"sizeDelta":[200,100]}},
        {"name":"Rest","rect":{"sizeDelta":[200,0]},"components":[{"class":"UIFillInFreeSpaceFitter","mode":"Vertical"}],"children":[
            {"name":"Turned","rect":{},"components":[{"class":"UIRotatedFitter"}]}]},
        {"name":"Foot","active":false,"rect":{"sizeDelta":[200,30]}}]})");
    auto& turned = *column.FindChild("Rest/Turned");
    Frames();
    EXPECT_EQ(RectOf(turned).size(), Vector2(300, 200));
    RectOf(column, "Head").setSizeDelta({200, 50});
    Frames();
    EXPECT_EQ(RectOf(turned).size(), Vector2(350, 200));
    column.FindChild("Foot")->SetActive(true);
    Frames();
    EXPECT_EQ(RectOf(turned).size(), Vector2(320, 200));
    turned.SetParent(column.FindChild("Foot"));
    EXPECT_EQ(RectOf(turned).size(), Vector2(30, 200));
}

TEST(Fitters, FollowTheirChildren) {
    auto& shelf = MakeObject(R"({"name":"shelf","rect":{},"components":[{"class":"UISizeByChildrenFitter","directionMode":"Vertical","targetSize":[0,70]}],
        "children":[{"name":"Jar","active":false,"rect":{}}]})");
    Frames();
    EXPECT_EQ(RectOf(shelf).size(), Vector2(100, 0));
    shelf.FindChild("Jar")->SetActive(true);
    Frames();
    EXPECT_EQ(RectOf(shelf).size(), Vector2(100, 70));
}

TEST(Fitters, FollowWhoTellsThem) {
    auto& parent = MakeObject(R"({"name":"parent","rect":{},"children":[
        {"name":"Source","rect":{},"components":[{"class":"UITranslateTransformChange","targets":["../Follower"]}]},
        {"name":"Follower","rect":{},"components":[{"class":"UIStretchFitter","stretchMode":"Both","target":"../Source"}]}]})");
    Frames();
    RectOf(parent, "Source").setSizeDelta({70, 80});
    Frames();
    EXPECT_EQ(RectOf(parent, "Follower").size(), Vector2(70, 80));
}

TEST(Fitters, FollowOneAnotherInALongRow) {
    constexpr int Last = 20;
    std::string row;
    for (int i = 0; i <= Last; ++i)
        row += Format(R"({0}{{"name":"{1}","rect":{{}},"components":[{{"class":"UITranslateTransformChange","targets":["../{2}"]}}{3}]}})", i ? "," : "", i, std::min(i + 1, Last),
                      i ? Format(R"(,{{"class":"UIStretchFitter","stretchMode":"Both","target":"../{0}"}})", i - 1) : "");
    auto& parent = MakeObject(R"({"name":"parent","rect":{},"children":[)" + row + "]}");
    Frames();
    RectOf(parent, "0").setSizeDelta({70, 80});
    Frames(5);
    EXPECT_EQ(RectOf(parent, std::to_string(Last)).size(), Vector2(70, 80));
}

} // namespace Korvastel::CanvasUI::Fitter
