#include "framework/ui/binding_forms/lists/gui_list.h"
#include "framework/ui/binding_forms/selection/selection_group.h"
#include "tests/framework/ui/binding_forms/inputs.h"
#include "tests/support/content.h"

namespace Korvastel::Binding {

using Test::AddItem;

namespace {

class Bag : public Component {
public:
    std::string held;
    void Hold(const Value& item) { held += ToText(item) + ' '; }
};
KORVASTEL_TYPE(Bag, "Test") { type.Method("Hold", &Bag::Hold); }

class ListReceivers : public BoundToInputs {
protected:
    template<class T> T& Beside() const { return *placed->sceneObject().Get<T>(); }
    template<class Entries> static std::string Items(const Entries& entries) {
        std::string text;
        for (auto& entry : entries) {
            if constexpr (requires { entry.item; }) text += ToText(entry.item) + ' ';
            else text += ToText(entry->item()) + ' ';
        }
        return text;
    }
};

} // namespace

TEST_F(ListReceivers, FillAListAndRefreshItsForms) {
    AddItem("EntryForm", R"({"class":"GUIFormInfo"})");
    Resources::AddFile("EntryForm@Template.template.json", R"({"name":"x","components":[{"class":"GUIForm"}]})");
    Place(R"({"class":"SimpleFormInfoListItemProvider","formReference":"EntryForm"},{"class":"GUIListUILayoutGroup"},
        {"class":"DataReceiverGUIListItems","itemsProperty":".:Inputs.a","invertSort":true})");
    auto& list = Beside<Forms::Lists::GUIList>();
    inputs->Set(List{"a", "b", "c"});
    EXPECT_EQ(Items(list.GetCurrentElements()), "c b a ");
    int refreshed = 0, changed = 0;
    for (auto* form : list.currentListItems()) form->itemUpdated.Add([&] { ++refreshed; });
    list.listChanged.Add([&] { ++changed; });
    inputs->Set(List{"a", "b", "c"});
    EXPECT_EQ(refreshed, 3);
    EXPECT_EQ(changed, 0);
    inputs->Set({});
    EXPECT_EQ(Items(list.GetCurrentElements()), "");
}

TEST_F(ListReceivers, SelectAndTellWhatIsSelected) {
    Place(R"({"class":"ListSelectionGroup"},{"class":"Bag"},{"class":"SelectionGroupMessage","selectMessage":[".:Bag.Hold"]},
        {"class":"DataReceiverListSelectionGroup","sourceProperty":".:Inputs.a"},{"class":"DataReceiverSelectionGroupItem","sourceProperty":".:Inputs.b"})");
    auto& group = Beside<Forms::Lists::ListSelectionGroup>();
    auto selected = [&] { return group.FindSelected() ? ToText(group.FindSelected()->item()) : ""; };
    inputs->Set(List{"a", "b"}, "b");
    EXPECT_EQ(Items(group.list()), "a b ");
    EXPECT_EQ(selected(), "b");
    placed->setEnabled(false); // only the list is followed now
    inputs->Set(List{"a", "b"}, "a");
    EXPECT_EQ(selected(), "b");
    inputs->Set(List{"a", "b", "c"}, "a");
    EXPECT_EQ(selected(), "");
    placed->setEnabled(true);
    EXPECT_EQ(selected(), "a");
    inputs->Set(List{"a", "b", "c"}, "x");
    EXPECT_EQ(selected(), "");
    EXPECT_EQ(Beside<Bag>().held, "b a ");
    Log::Capture log;
    Place(R"({"class":"SelectionGroupMessage"})");
    EXPECT_EQ(log.text(), "/root: there is no selection group whose selection could be sent.\n");
}

} // namespace Korvastel::Binding
