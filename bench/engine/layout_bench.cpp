#include "bench/bench.h"
#include "engine/app/log.h"
#include "engine/content/tree.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include <chrono>

namespace Korvastel::LayoutBench {

using namespace Bench;

static SceneObject& MakeList(int rows) {
    auto& canvas = MakeObject(R"({"name":"ui","rect":{},"components":[{"class":"Canvas"}],"children":[{"name":"list","rect":{"sizeDelta":[800,0]},
        "components":[{"class":"VerticalLayoutGroup","spacing":4},{"class":"ContentSizeFitter","height":"Preferred"}]}]})");
    for (int i = 0; i < rows; ++i)
        MakeObject(Format(R"({{"name":"row","rect":{{}},"components":[{{"class":"HorizontalLayoutGroup","spacing":8}}],"children":[
            {{"name":"icon","rect":{{}},"components":[{{"class":"Image"}},{{"class":"LayoutElement","width":{{"preferred":64}},"height":{{"preferred":64}}}}]}},
            {{"name":"title","rect":{{}},"components":[{{"class":"Text","text":"Row number {0}"}},{{"class":"LayoutElement","width":{{"flexible":1}}}}]}},
            {{"name":"price","rect":{{}},"components":[{{"class":"Text","text":"{1} coins"}}]}},
            {{"name":"buy","rect":{{}},"components":[{{"class":"Image"}},{{"class":"Button"}},{{"class":"LayoutElement","width":{{"preferred":120}}}}]}}]}})", i, i * 7), canvas.FindChild("list"));
    return canvas;
}
static void LayOut() {
    LayoutRebuilder::RebuildMarked();
    Graphic::RebuildMarked();
}

KORVASTEL_BENCH("layout of 200 rows after one has changed / their first layout", 0.1) {
    Log::Capture log; // there are no fonts here, so the letters are boxes
    std::vector<double> firsts;
    SceneObject* list = nullptr;
    for (int i = 0; i < 15; ++i) {
        if (list) list->DestroyNow();
        list = &MakeList(200);
        auto start = std::chrono::steady_clock::now();
        LayOut();
        firsts.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    std::nth_element(firsts.begin(), firsts.begin() + 7, firsts.end());
    auto& price = *list->FindChild("list")->children()[100]->FindChild("price")->Get<Text>();
    bool more = false;
    auto change = [&] {
        more = !more;
        price.setText(more ? "9999 coins" : "1 coin");
        LayOut();
    };
    double again = Seconds(change);
    Require(Allocations(change) < 10, "laying out one row hardly allocates");
    return again / firsts[7];
}

class Asked : public UIComponent, public virtual ILayoutElement {
public:
    static inline int times = 0;
    void CalculateHorizontalInput() override { ++times; }
    LayoutSize layoutSize(int) const override { return {}; }
};
KORVASTEL_TYPE(Asked, "Bench") {}

KORVASTEL_BENCH("layout while 300 rows of grids, bars and fitters scroll / layout of one such row", 0.1) {
    auto& view = MakeObject(R"({"name":"view","rect":{"sizeDelta":[800,1000]},"components":[{"class":"Canvas","mode":"Scene"},{"class":"ScrollView","content":"./content"}],
        "children":[{"name":"content","rect":{"sizeDelta":[800,0]},"components":[{"class":"VerticalLayoutGroup"},{"class":"ContentSizeFitter","height":"Preferred"}]}]})");
    SceneObject& content = *view.FindChild("content");
    for (int i = 0; i < 300; ++i)
        MakeObject(R"({"name":"row","rect":{},"components":[{"class":"BetterGridLayoutGroup"},{"class":"Asked"}],"children":[
            {"name":"bar","rect":{},"components":[{"class":"Asked"}],"children":[{"name":"filled","rect":{"sizeDelta":[0,0]},"components":[{"class":"SimpleSlider"}]}]},
            {"name":"shares","rect":{},"components":[{"class":"StretchLayoutGroup"},{"class":"Asked"}],"children":[{"name":"a","rect":{}},{"name":"b","rect":{}}]},
            {"name":"sign","rect":{},"components":[{"class":"Asked"}],"children":[{"name":"picture","rect":{},"components":[{"class":"UIScaleFitter","mode":"StretchScale"}]}]}]})", &content);
    LayOut();
    auto& scroll = *view.Get<ScrollView>();
    float position = 0;
    auto scrollOn = [&] {
        scroll.setVerticalNormalizedPosition(position = position < 1 ? position + 0.01f : 0);
        LayOut();
    };
    Require(Asked::times >= 1200 && scroll.content()->size().y == 60'000, "the rows are laid out");
    Asked::times = 0;
    scrollOn();
    Require(Asked::times == 0, "scrolling lays nothing out");
    auto& row = static_cast<RectTransform&>(content.children()[150]->transform());
    return Ratio(scrollOn, [&] {
        LayoutRebuilder::MarkForRebuild(row);
        LayOut();
    });
}

} // namespace Korvastel::LayoutBench
