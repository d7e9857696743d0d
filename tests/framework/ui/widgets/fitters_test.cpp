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

TEST(Fitters, FollowTheirParentAndWhatTellsThem) {
    auto& parent = MakeObject(R"({"name":"parent","rect":{"sizeDelta":[400,200]},"children":[
        {"name":"Turned","rect":{},"components":[{"class":"UIRotatedFitter"}]},
        {"name":"Source","rect":{},"components":[{"class":"UITranslateTransformChange","targets":["../Follower"]}]},
        {"name":"Follower","rect":{},"components":[{"class":"UIStretchFitter","stretchMode":"Both","target":"../Source"}]}]})");
    Frames(2);
    RectOf(parent).setSizeDelta({500, 300});
    RectOf(parent, "Source").setSizeDelta({70, 80});
    Frames(2);
    EXPECT_EQ(RectOf(parent, "Turned").size(), Vector2(300, 500));
    EXPECT_EQ(RectOf(parent, "Follower").size(), Vector2(70, 80));
}

} // namespace Korvastel::CanvasUI::Fitter
