/*
 * Checks that one selection is kept in step between list rows, the selection group, its facade and
 * a controller. The fixture puts the last three on a single object and fills the list with a, b
 * and c; the controller then selects b, which it reads from Preference. Rows report their own
 * changes through events, and the group reports one change for the whole step. Tests refill the
 * list, switch components off and on or destroy a row to see that old state is dropped.
 */
#include "engine/ui/text.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "framework/ui/binding_forms/lists/canvas_lists.h"
#include "framework/ui/binding_forms/selection/gui_list_selection.h"
#include "framework/ui/binding_forms/selection/selection_views.h"
#include "tests/framework/ui/binding_forms/inputs.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Forms {

using Binding::GUIListSelection;
using Binding::SelectionGroupFacade;
using Binding::SelectionItemComponent;
using Extended::GUIViewSelectionController;
using Lists::ListSelectionGroup;

namespace {

class Preference : public Component {
public:
    std::string best = "b";
};
KORVASTEL_TYPE(Preference, "Test") { type.Property("best", &Preference::best); }

// A list of selectable forms with all that stands beside one.
class SelectionTest : public testing::Test {
protected:
    SelectionTest() {
        Korvastel::Test::AddItem("Choice", R"({"class":"GUIFormInfo"})");
        Resources::AddFile("Choice@Template.template.json", R"({"name":"x","rect":{},"components":[
            {"class":"SelectionItemComponent"},{"class":"GUIViewListItemIndex"},{"class":"Text"},{"class":"DataReceiverText","sourceProperty":".:GUIViewListItemIndex.index"}]})");
        root = &MakeObject(R"({"name":"menu","components":[
            {"class":"SimpleFormInfoListItemProvider","formReference":"Choice"}, {"class":"GUIListUILayoutGroup"}, {"class":"Preference"},
            {"class":"GUIListSelection","lists":["."]}, {"class":"SelectionGroupFacade"},
            {"class":"GUIViewSelectionController","defaultElementProperty":".:Preference.best"}]})");
        list().SetItems({"a", "b", "c"});
    }
    Lists::GUIList& list() { return *root->Get<Lists::GUIList>(); }
    GUIListSelection& group() { return *root->Get<GUIListSelection>(); }
    SelectionGroupFacade& facade() { return *root->Get<SelectionGroupFacade>(); }
    GUIViewSelectionController& controller() { return *root->Get<GUIViewSelectionController>(); }
    // Goes by the present place in the list, without a range check. After SetItems the same index
    // may mean another row.
    SelectionItemComponent& entry(size_t index) { return *list().currentListItems()[index]->sceneObject().Get<SelectionItemComponent>(); }
    SceneObject* root = nullptr;
};

} // namespace

TEST_F(SelectionTest, ANewSelectionEndsTheOldOne) {
    std::string events;
    // b is already selected before these handlers are added, so no b+ is recorded. i is captured
    // by value because the handlers outlive the loop.
    for (size_t i = 0; i < 3; ++i) {
        entry(i).becomeSelected.Add([&, i] { events += ToText(entry(i).item()) + "+ "; });
        entry(i).becomeUnselected.Add([&, i] { events += ToText(entry(i).item()) + "- "; });
    }
    group().selectionChanged().Add([&] { events += "changed "; });
    EXPECT_EQ(group().selectedItem(), Value("b")); // the default
    entry(0).Select();
    // Selecting the selected row again does nothing until canReselect is set; then it raises the
    // change event alone, without a second a+.
    entry(0).Select();
    EXPECT_EQ(events, "a+ b- changed ");
    group().canReselect = true;
    entry(0).Select();
    EXPECT_EQ(events, "a+ b- changed changed ");
    entry(0).Unselect();
    EXPECT_EQ(events, "a+ b- changed changed a- changed ");
    group().multiselection = true;
    entry(2).Select();
    entry(0).Select();
    EXPECT_EQ(facade().selectedItemCount(), 2);
    EXPECT_EQ(facade().selectedItem(), Value("a"));
    facade().ClearSelection();
    EXPECT_FALSE(facade().hasSelectedItem());
}

TEST_F(SelectionTest, MovesAroundTheEnds) {
    // Starts from nothing, since the fixture has b selected. Four steps forward give a, b, c and
    // round to a; two back give c and b. The unknown item leaves b selected.
    facade().ClearSelection();
    std::string path;
    auto note = [&] { path += ToText(facade().selectedItem()); };
    for (int i = 0; i < 4; ++i, note()) facade().SelectNext();
    for (int i = 0; i < 2; ++i, note()) facade().SelectPrevious();
    facade().SelectItem("b");
    facade().SelectItem("unknown");
    note();
    EXPECT_EQ(path, "abcacbb");
    list().Clear();
    facade().SelectNext();
    EXPECT_FALSE(facade().hasSelectedItem());
}

TEST_F(SelectionTest, TheControllerKeepsAListedItemAndElseTakesTheDefault) {
    // The index counts from 1, and 0 stands for an item that is not in the list; an empty value
    // stands for no neighbour.
    auto expect = [&](const Value& item, int32_t index, const Value& before, const Value& after) {
        EXPECT_EQ(controller().selectedItem(), item);
        EXPECT_EQ(controller().selectedItemIndex(), index);
        EXPECT_EQ(controller().prevElement(), before);
        EXPECT_EQ(controller().nextElement(), after);
    };
    expect("b", 2, "a", "c");
    entry(2).Select();
    expect("c", 3, "b", {});
    EXPECT_TRUE(controller().lastSelected());
    list().SetItems({"c", "b"});
    expect("c", 1, {}, "b");
    auto data = std::make_shared<Json::Hash>();
    // The place is saved, not the item, and counted from 0: c is first and gives 0. Loaded after
    // the list became a, b, that 0 means a.
    controller().OnSaveData(*data);
    EXPECT_EQ(data->ToString(), R"({"savedIndex":0})");
    list().SetItems({"a", "b"});
    expect("b", 2, "a", {});
    controller().OnLoadData(*data);
    EXPECT_EQ(controller().savedItem(), Value("a"));
    controller().SetSelected("unknown");
    // The controller keeps the unknown item while no row is selected; with index 0 its next
    // element is the first one, a.
    expect("unknown", 0, {}, "a");
    EXPECT_FALSE(facade().hasSelectedItem());
}

TEST_F(SelectionTest, AReopenedScreenSelectsWhatItsRowsShow) {
    entry(1).Select();
    group().setEnabled(false); // it is switched on after the list is filled
    controller().setEnabled(false);
    // Both components are off during this refill, so they must read the rows when they are
    // enabled. b as the neighbour of x shows that the new list is used.
    list().SetItems({"x", "b", "z"});
    group().setEnabled(true);
    controller().setEnabled(true);
    entry(0).Select();
    EXPECT_EQ(controller().selectedItem(), Value("x"));
    EXPECT_EQ(controller().nextElement(), Value("b"));
}

TEST_F(SelectionTest, TheControllerKeepsWhatWasSelectedBeforeItCame) {
    // The list becomes b, a, so a controller that took the first element would show b instead of
    // the a chosen by the receiver.
    auto& menu = MakeObject(R"({"name":"menu","components":[{"class":"Preference"},{"class":"SimpleFormInfoListItemProvider","formReference":"Choice"},{"class":"GUIListUILayoutGroup"},
        {"class":"DataSourceConstantString","text":"a"},{"class":"DataTranslatorToList","properties":[".:Preference.best",".:DataSourceConstantString.text"]},
        {"class":"DataReceiverGUIListItems","itemsProperty":".:DataTranslatorToList.list"},{"class":"GUIListSelection","lists":["."]},
        {"class":"DataReceiverSelectionGroupItem","sourceProperty":".:DataSourceConstantString.text"},{"class":"GUIViewSelectionController"}]})");
    Korvastel::Test::Frames(2);
    EXPECT_EQ(menu.Get<GUIListSelection>()->selectedItem(), Value("a"));
    EXPECT_EQ(menu.Get<GUIViewSelectionController>()->selectedItem(), Value("a"));
}

TEST_F(SelectionTest, ARowThatLeftWhileItWasSelectedComesBackUnselected) {
    entry(2).Select();
    auto& row = entry(2);
    bool looksSelected = true;
    row.becomeUnselected.Add([&] { looksSelected = false; });
    list().SetItems({"a", "b"});
    list().SetItems({"a", "b", "c"});
    // The same row object came back, so what it kept from before matters: both its flag and what
    // listeners drew from its events must be unselected.
    ASSERT_EQ(&entry(2), &row);
    EXPECT_FALSE(row.isSelected());
    EXPECT_FALSE(looksSelected);
}

TEST_F(SelectionTest, RowsKnowTheirNewPlaces) {
    // The items stay the same and just change places, so rows that are kept must be given new
    // numbers.
    list().SetItems({"b", "c", "a"});
    std::string shown;
    for (auto* form : list().currentListItems()) shown += form->sceneObject().Get<Text>()->text();
    EXPECT_EQ(shown, "012");
}

TEST_F(SelectionTest, KnowsListsThatWereFilledBefore) {
    auto& late = root->Add<GUIListSelection>();
    late.setEnabled(false);
    late.lists = {&list()};
    late.setEnabled(true);
    EXPECT_EQ(late.list().size(), 3u);
    entry(1).Select();
    EXPECT_EQ(late.selectedItem(), Value("b"));
    entry(1).sceneObject().DestroyNow(); // a selected form may go at any time
    EXPECT_EQ(late.selectedItem(), Value());
    // With the form of b gone, index 1 means c.
    entry(1).Select();
    EXPECT_EQ(late.selectedItem(), Value("c"));
}

TEST(ListSelectionGroup, ForgetsTheSelectionWithTheList) {
    auto& group = SceneObject::Create("group").Add<ListSelectionGroup>();
    Korvastel::Binding::ChangeCounter screen;
    group.receivers().AddReceiver(screen);
    std::string events;
    group.listChanged().Add([&] { events += "list "; });
    group.selectionChanged().Add([&] { events += "selection "; });
    group.SetList({1, 2});
    group.Select(group.FindByItem(2));
    EXPECT_EQ(group.FindSelected()->item(), Value(2));
    // Equal items still count as a new list: the selection goes, and listChanged alone is raised.
    // The receiver counts 3 changes, two for the lists and one for the selection.
    group.SetList({1, 2});
    EXPECT_FALSE(group.FindSelected());
    EXPECT_EQ(events, "list selection list ");
    EXPECT_EQ(screen.changes, 3);

    // As a list of its entries shows it.
    Value entry = Types::Of(group)->FindProperty("list")->Get(&group).list()->at(1);
    auto& model = SceneObject::Create("row").Add<Binding::ItemModelIChangeable>();
    // The item here is the group's entry, not the number 2, so the model can hear of the entry's
    // selection.
    model.SetItem(entry);
    int changes = 0;
    model.itemStateChanged.Add([&] { ++changes; });
    Types::Of(group)->FindMethod("Select", 1)->Call(&group, std::vector{entry});
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(group.FindSelected()->item(), Value(2));
}

} // namespace Korvastel::Forms
