#include "bench/bench.h"
#include "engine/app/log.h"
#include "engine/content/tree.h"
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

} // namespace Korvastel::LayoutBench
