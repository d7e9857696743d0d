#include "bench/bench.h"
#include "engine/content/tree.h"
#include "framework/ui/binding_forms/forms/gui_default_layer.h"
#include "framework/ui/binding_forms/lists/dynamic_scroll_list.h"
#include "tests/support/content.h"

namespace Korvastel::FormsBench {

using namespace Bench;
using Extended::UI::Lists::DynamicScrollGUIList;

// A form with 12 buttons of 4 objects each, one of which shows an argument.
static void AddForm(const std::string& name) {
    std::string buttons;
    for (int i = 0; i < 12; ++i)
        buttons += Format(R"({0}{{"name":"button","rect":{{}},"components":[{{"class":"Image"}},{{"class":"Button"}}],"children":[
            {{"name":"icon","rect":{{}},"components":[{{"class":"Image"}}]}},
            {{"name":"title","rect":{{}},"components":[{{"class":"Text","text":"Button {1}"}}],"children":[
                {{"name":"argument","rect":{{}},"components":[{{"class":"GUIViewFormArg"}}]}}]}}]}})", i ? "," : "", i);
    Test::AddItem(name, R"({"class":"GUIFormInfo"})");
    Resources::AddFile(name + "@Template.template.json", R"({"name":"form","rect":{},"components":[{"class":"GUIForm"}],"children":[
        {"name":"panel","rect":{},"children":[)" + buttons + "]}]}");
}

KORVASTEL_BENCH("opening a pooled form of 50 objects the second time / the first time", 0.2) {
    Log::Capture log;
    auto& layer = MakeObject(R"({"name":"layer","rect":{},"components":[{"class":"Canvas"}]})").Add<Forms::GUIDefaultLayer>();
    layer.loadTemplateImmediate = true;
    std::vector<double> firsts, seconds;
    for (int i = 0; i < 51; ++i) AddForm("Form" + std::to_string(i));
    for (int i = 0; i < 51; ++i) {
        auto* formInfo = DB::DBList::GetItem<Forms::IGUIFormInfo>("Form" + std::to_string(i), true);
        for (auto* times : {&firsts, &seconds}) {
            times->push_back(SecondsOnce([&] { layer.OpenForm({formInfo, true, {}, nullptr}); }));
            Require(layer.FindRecord(formInfo)->formInstance->showed(), "the form is open");
            layer.CloseForm({layer.FindRecord(formInfo)->id, true});
        }
    }
    return Median(seconds) / Median(firsts);
}

// Scrolls it by one row a call, there and back.
static std::function<void()> MakeScrollingList(int rows) {
    auto& view = MakeObject(R"({"name":"view","rect":{"sizeDelta":[200,550]},"components":[{"class":"ScrollView","content":"./content"}],"children":[
        {"name":"content","rect":{"anchorMin":[0,1],"anchorMax":[1,1],"pivot":[0.5,1]},"components":[
            {"class":"SimpleFormInfoListItemProvider","formReference":"Row"},
            {"class":"DynamicScrollGUIList","scrollView":"/view","elementSize":[200,100]}]}]})");
    auto& scroll = *view.Get<ScrollView>();
    auto& list = *scroll.content()->sceneObject().Get<DynamicScrollGUIList>();
    List items;
    for (int i = 0; i < rows; ++i) items.push_back(i);
    list.SetItems(items);
    auto scrollOn = [&scroll, step = 0]() mutable {
        step = (step + 1) % 80;
        scroll.content()->setAnchoredPosition({0, static_cast<float>(step < 40 ? step : 80 - step) * 100});
        scroll.OnLateFrame();
    };
    for (int i = 0; i < 40; ++i) scrollOn();
    for (int row = 0; row < rows; ++row)
        Require((row >= 39 && row < 47) == static_cast<bool>(list.GetCurrentElements()[static_cast<size_t>(row)].form), "the rows in view have forms, and no others");
    return scrollOn;
}

KORVASTEL_BENCH("scrolling a list of 10,000 rows / one of 100 rows", 1.2) {
    Test::AddItem("Row", R"({"class":"GUIFormInfo"})");
    Resources::AddFile("Row@Template.template.json", R"({"name":"row","rect":{},"components":[{"class":"Image"},{"class":"GUIViewFormArg"}],"children":[{"name":"title","rect":{},"components":[{"class":"Text"}]}]})");
    return Ratio(MakeScrollingList(10'000), MakeScrollingList(100));
}

} // namespace Korvastel::FormsBench
