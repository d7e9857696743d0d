#include "engine/ui/rect_transform.h"
#include "framework/ui/binding_forms/lists/canvas_lists.h"
#include "framework/ui/binding_forms/lists/dynamic_scroll_list.h"
#include "framework/ui/binding_forms/lists/list_item_providers.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Forms::Lists {

using Test::AddItem;
using Test::Frames;

namespace {

std::string calls;
std::chrono::milliseconds slowness{0};
Callback<> atNextHide;

// Notes what it is told to show, and takes its time.
class Row : public GUIView, public virtual IGUIViewParamsHandler {
    void OnParams(const GUIFormArgs& args) override {
        calls += '[' + ToText(args->Get("Item")) + ']';
        if (args->Get("Item") == Value("broken")) throw std::runtime_error("trouble");
    }
    void OnShow() override {
        calls += '+';
        std::this_thread::sleep_for(slowness);
    }
    void OnHide() override {
        calls += '-';
        std::exchange(atNextHide, {})();
    }
};
KORVASTEL_TYPE(Row, "Test") {}

// Says farewell when its object goes off.
class Leaver : public Component {
public:
    void OnSwitchOff() override { leaving(); }
    Callback<> leaving;
};
KORVASTEL_TYPE(Leaver, "Test") {}

class Sword : public Object {};
class Bow : public Object {};
class LongBow : public Bow {};
KORVASTEL_TYPE(Sword, "Test") {}
KORVASTEL_TYPE(Bow, "Test") {}
KORVASTEL_TYPE(LongBow, "Test") {}

class ListsTest : public testing::Test {
protected:
    ListsTest() {
        calls.clear();
        slowness = {};
        for (auto* name : {"RowForm", "BowForm"}) {
            AddItem(name, R"({"class":"GUIFormInfo"})");
            Resources::AddFile(std::string(name) + "@Template.template.json", R"({"name":"x","components":[{"class":"GUIForm"},{"class":"Row"}]})");
        }
    }
    template<class L = CanvasUI::Lists::GUIListUILayoutGroup> L& MakeList(const std::string& providers = R"({"class":"SimpleFormInfoListItemProvider","formReference":"RowForm"})") {
        auto& root = MakeObject(R"({"name":"list","components":[)" + providers + R"(],"children":[{"name":"header"}]})");
        return root.Add<L>();
    }
    // The texts of its items in the order in which their forms stand.
    static std::string Shown(const SceneObject& root) {
        std::string shown;
        for (auto& child : root.children())
            if (auto* form = child->isActive() ? child->Get<GUIListItemForm>() : nullptr) shown += ToText(form->item()) + ' ';
        return shown;
    }
    static std::string Calls() { return std::exchange(calls, {}); }
};

} // namespace

TEST_F(ListsTest, FormsFollowTheirItems) {
    auto& list = MakeList();
    list.SetItems({"a", "b", "c"});
    EXPECT_EQ(Calls(), "[a]+[b]+[c]+");
    EXPECT_EQ(Shown(list.sceneObject()), "a b c ");
    auto* b = list.currentListItems()[1];
    list.SetItems({"b", "a", "c"});
    EXPECT_EQ(Calls(), "");
    EXPECT_EQ(Shown(list.sceneObject()), "b a c ");
    EXPECT_EQ(list.currentListItems()[0], b);
    EXPECT_EQ(b->index, 0);
    EXPECT_EQ(b->sceneObject().name, "ListItem_0");
    list.SetItems({"d", "a"}); // a free form takes the new item
    EXPECT_EQ(Calls(), "-[]-[][d]+");
    EXPECT_EQ(list.currentListItems()[0], b);
    list.AddItems({"a", "a"});
    EXPECT_EQ(Shown(list.sceneObject()), "d a a a ");
    list.RemoveItems({"a"});
    EXPECT_EQ(Shown(list.sceneObject()), "d ");
    list.Clear();
    EXPECT_EQ(Shown(list.sceneObject()), "");
    EXPECT_EQ(list.sceneObject().FindBelow("header")->siblingIndex(), 0);
}

TEST_F(ListsTest, TellsWhenItsContentStands) {
    auto& list = MakeList();
    std::string events;
    list.stateChanged.Add([&] { events += list.isUpdating() ? "begin " : "end "; });
    list.listChanged.Add([&] { events += "list" + std::to_string(list.currentListItems().size()) + ' '; });
    list.listReposition.Add([&] { events += "placed "; });
    for (List items : {List{1, 2}, List{1, 2}, List{}}) list.SetItems(items);
    EXPECT_EQ(events, "begin placed list2 end begin placed list2 end begin placed list0 end ");
}

TEST_F(ListsTest, AContentGivenByAListenerTakesThePlaceOfTheRunningOne) {
    for (bool async : {false, true}) {
        auto& list = MakeList();
        list.asyncMode = async;
        auto giveOnce = [&](Event<>& event, List items) {
            event.Add([&list, items, given = false]() mutable {
                if (!std::exchange(given, true)) list.SetItems(items);
            });
        };
        auto settle = [&] {
            while (list.isUpdating()) Frames();
            return Shown(list.sceneObject());
        };
        giveOnce(list.stateChanged, {"x", "y"});
        list.SetItems({"a"});
        EXPECT_EQ(settle(), "x y ") << async;
        giveOnce(list.currentListItems()[0]->itemUpdated, {"z"});
        list.SetItems({"y", "w"});
        EXPECT_EQ(settle(), "z ") << async;
        atNextHide = [&] { list.SetItems({"u", "v"}); };
        list.SetItems({"w"});
        EXPECT_EQ(settle(), "u v ") << async;
    }
}

TEST_F(ListsTest, TakesAContentWhileItsScreenIsSwitchedOff) {
    auto& list = MakeList();
    auto& screen = SceneObject::Create("screen");
    list.sceneObject().SetParent(&screen);
    list.asyncMode = true;
    screen.Add<Leaver>().leaving = [&] { list.SetItems({"a", "b"}); };
    screen.SetActive(false);
    EXPECT_EQ(list.currentElements(), (List{"a", "b"}));
    EXPECT_FALSE(list.isUpdating());
}

TEST_F(ListsTest, MakesFormsOverSeveralFramesUntilItIsSwitchedOff) {
    auto& list = MakeList();
    list.asyncMode = true;
    slowness = std::chrono::milliseconds(20); // more would not fit into a frame
    list.SetItems({"a", "b", "c"});
    EXPECT_EQ(Calls(), "[a]+");
    Frames();
    EXPECT_EQ(Calls(), "[b]+");
    ASSERT_TRUE(list.isUpdating());
    list.setEnabled(false);
    EXPECT_EQ(Calls(), "-[]-[]");
    EXPECT_FALSE(list.isUpdating());
    EXPECT_TRUE(list.GetCurrentElements().empty());
    list.setEnabled(true);
    list.SetItems({"d"});
    EXPECT_EQ(Calls(), "[d]+");
    while (list.isUpdating()) Frames();
    EXPECT_EQ(Shown(list.sceneObject()), "d ");
}

TEST_F(ListsTest, ARowThatFailsCostsOnlyItself) {
    auto& list = MakeList();
    bool isTold = false;
    list.listChanged.Add([] { throw std::runtime_error("trouble"); });
    list.listChanged.Add([&] { isTold = true; });
    Log::Capture log;
    list.SetItems({"a", "broken", "c"});
    EXPECT_EQ(Shown(list.sceneObject()), "a broken c ");
    EXPECT_TRUE(isTold);
}

TEST_F(ListsTest, EachSlotHoldsOneForm) {
    auto& list = MakeList<CanvasUI::Lists::GUIListUISlots>();
    auto& place = SceneObject::Create("elsewhere");
    for (int i = 0; i < 3; ++i) list.slots.emplace_back(&SceneObject::Create("slot", &place));
    {
        Log::Capture log;
        list.SetItems({1, 2, 3, 4, 5});
        EXPECT_EQ(log.text(), "Not enough slots to show all items: ListItem_3\nNot enough slots to show all items: ListItem_4\n");
    }
    EXPECT_FALSE(list.currentListItems()[4]->sceneObject().isActive());
    list.SetItems({5, 1});
    auto shown = [&] { return Shown(*place.children()[0]) + Shown(*place.children()[1]) + Shown(*place.children()[2]); };
    EXPECT_EQ(shown(), "5 1 ");
    Calls();
    list.sceneObject().DestroyNow();
    EXPECT_EQ(Calls(), "-[]-[]");
    EXPECT_EQ(shown(), ""); // the forms went with the list
}

TEST_F(ListsTest, AFormMayFillItsSlot) {
    Resources::AddFile("RowForm@Template.template.json", R"({"name":"x","rect":{}})");
    auto& list = MakeList<CanvasUI::Lists::GUIListUISlots>();
    list.slots = {&MakeObject(R"({"name":"slot","rect":{"sizeDelta":[30,40]}})")};
    list.stretch = true;
    list.SetItems({1});
    EXPECT_EQ(Cast<RectTransform>(list.currentListItems()[0]->transform())->size(), Vector2(30, 40));
}

TEST_F(ListsTest, TheFirstProviderThatKnowsAnItemChoosesItsForm) {
    AddItem("BowType", R"({"class":"FactoryItemTypeInfo","key":"bow","typeName":"Bow"})");
    Resources::AddFile("BowType@Form.asset.json", R"({"class":"GUIFormReferenceInfo","formReference":"BowForm"})");
    const std::string row = R"("formReference":"RowForm"})";
    struct {
        const char* what;
        std::string provider;
        std::string expected; // for a number, a sword, a bow and a long bow
    } cases[] = {
        {"by class", R"({"class":"DynamicFormGUIListItemProvider","typeName":"Bow",)" + row, "..RR"},
        {"by an unknown class", R"({"class":"DynamicFormGUIListItemProvider","typeName":"Gun",)" + row, "RRRR"},
        {"by the item's own class", R"({"class":"FactoryItemGUIListItemProvider"})", "..B."},
        {"in order", R"({"class":"FactoryItemGUIListItemProvider"},{"class":"SimpleFormInfoListItemProvider",)" + row, "RRBR"},
    };
    for (auto& test : cases) {
        auto& list = MakeList(test.provider);
        list.SetItems({1, Value(Make<Sword>()), Value(Make<Bow>()), Value(Make<LongBow>()), Value()});
        std::string found;
        for (auto& element : list.GetCurrentElements()) found += element.form ? element.form->sceneObject().Get<DB::DBResource>()->item()->name()[0] : '.';
        EXPECT_EQ(found, test.expected + '.') << test.what;
        EXPECT_LE(list.sceneObject().children().size(), 8u); // the header, a pool for each kind and the forms
    }
}

TEST_F(ListsTest, ALongListHasFormsForTheRowsInView) {
    Resources::AddFile("RowForm@Template.template.json", R"({"name":"x","rect":{"sizeDelta":[200,100],"pivot":[0,0.5]},"components":[{"class":"Row"}]})");
    auto& root = MakeObject(R"({"name":"view","rect":{"sizeDelta":[200,550]},"components":[{"class":"ScrollView","content":"./content","movement":"Unrestricted"}],"children":[
        {"name":"content","rect":{"anchorMin":[0,1],"anchorMax":[1,1],"pivot":[0.5,1],"sizeDelta":[0,0]},"components":[
            {"class":"SimpleFormInfoListItemProvider","formReference":"RowForm"},
            {"class":"DynamicScrollGUIList","scrollView":"/view","elementSize":[200,100],"elementSpace":[0,10]}]}]})");
    auto& scroll = *root.Get<ScrollView>();
    auto& content = *scroll.content();
    auto& list = *content.sceneObject().Get<Extended::UI::Lists::DynamicScrollGUIList>();
    auto shown = [&] {
        Frames();
        return Shown(content.sceneObject());
    };
    List items;
    for (int i = 0; i < 10; ++i) items.push_back(i);
    list.SetItems(items);
    EXPECT_EQ(content.size(), Vector2(200, 1090));
    EXPECT_EQ(shown(), "0 1 2 3 4 5 6 ");
    auto& last = list.GetCurrentElements()[6].form->sceneObject();
    EXPECT_EQ(last.name, "Item_006");
    EXPECT_EQ(Cast<RectTransform>(last.transform())->offsetMax(), Vector2(200, -660));

    Calls();
    content.setAnchoredPosition({0, 230}); // two rows are above the view
    EXPECT_EQ(shown(), "1 2 3 4 5 6 7 8 ");
    EXPECT_EQ(Calls(), "-[][7]+[8]+");
    content.setAnchoredPosition({0, 5000});
    EXPECT_EQ(shown(), "");
    scroll.setVerticalNormalizedPosition(0);
    EXPECT_EQ(shown(), "3 4 5 6 7 8 9 ");

    list.SetItems({"a", "b"});
    EXPECT_EQ(shown(), "a b ");
    list.SetItems({});
    EXPECT_EQ(shown(), "");
}

} // namespace Korvastel::Forms::Lists
