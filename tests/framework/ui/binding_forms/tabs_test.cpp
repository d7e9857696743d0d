/*
 * Checks both directions between a tab selection and a scrolling strip: a selected tab is brought
 * to the middle, and the tab in the middle after a drag gets selected. Selection changes add a
 * letter to path, so a test compares the whole history. The strip starts without forms and
 * FillStrip adds them by hand, which lets a test select a tab before there is a form to focus.
 */
#include "framework/content/database/db_list.h"
#include "framework/ui/binding_forms/lists/gui_list.h"
#include "framework/ui/binding_forms/scroll/scroll_utils.h"
#include "framework/ui/binding_forms/tabs/tab_selection_focus.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Tabs {

using Test::AddItem;
using Test::Frames;

// Five tabs of 100 units, of which the strip shows three; there is room for the outer ones in the middle, too.
class TabsTest : public testing::Test {
protected:
    TabsTest() {
        std::string names;
        for (char tab : std::string("abcde")) {
            AddItem(std::string(1, tab), R"({"class":"GUITabInfo"})");
            names += (names.empty() ? "\"" : ",\"") + std::string(1, tab) + '"';
        }
        AddItem("Menu", R"({"class":"GUITabContainerInfo","defaultTab":"b","tabs":[)" + names + "]}");
        AddItem("TabForm", R"({"class":"GUIFormInfo"})");
        Resources::AddFile("TabForm@Template.template.json", R"({"name":"x","rect":{"sizeDelta":[100,50]}})");
        // 700 is five tabs of 100 and two margins of 100. In a strip of 300 that leaves 400 to
        // scroll, so the tabs stand in the middle at 0, 0.25, 0.5, 0.75 and 1.
        auto& root = MakeObject(R"({"name":"menu","rect":{"sizeDelta":[300,50]},"components":[
            {"class":"ItemModelTabContainerSelection"},
            {"class":"ScrollView","content":"./tabs","vertical":false}, {"class":"ScrollFocus","scrollView":"."},
            {"class":"TabSelectionFocus","tabSelectionSource":"."}],"children":[
            {"name":"tabs","rect":{"anchorMin":[0,0],"anchorMax":[0,1],"pivot":[0,0.5],"sizeDelta":[700,0]},"components":[
                {"class":"HorizontalLayoutGroup","padding":{"left":100,"right":100}}, {"class":"GUIListUILayoutGroup"},
                {"class":"SimpleFormInfoListItemProvider","formReference":"TabForm"}]}]})");
        tabs = root.Get<ItemModelTabContainerSelection>();
        scroll = root.Get<ScrollView>();
        focus = root.Get<CanvasUI::Scroll::ScrollFocus>();
        tabs->SetItem(ToValue(DB::DBList::GetItem("Menu")));
        tabs->selectionChanged().Add([this] { path += selected(); });
    }
    void FillStrip() {
        root().GetBelow<Forms::Lists::GUIList>()->SetItems(*ToValue(tabs->tabs()).list());
        Frames();
    }
    SceneObject& root() { return tabs->sceneObject(); }
    std::string selected() { return tabs->selectedMenuTab() ? tabs->selectedMenuTab()->name() : "none"; }
    ItemModelTabContainerSelection* tabs;
    ScrollView* scroll;
    CanvasUI::Scroll::ScrollFocus* focus;
    std::string path;
};

TEST_F(TabsTest, SelectionStopsAtTheEnds) {
    // This gives a. Six steps forward give b, c, d, e and stop there without further events; then
    // come d and the default b, and selecting b again adds nothing.
    tabs->SelectPrev();
    for (int i = 0; i < 6; ++i) tabs->SelectNext();
    tabs->SelectPrev();
    tabs->ResetSelection();
    tabs->SelectMenu(tabs->defaultTab());
    EXPECT_EQ(path, "abcdedb");
    EXPECT_THROW(tabs->SelectItem(5), InvalidConversion);
}

TEST_F(TabsTest, TheSelectedTabMovesToTheMiddleAndTheMiddleOneGetsSelected) {
    FillStrip();
    EXPECT_EQ(path, "a"); // what stood there
    tabs->SelectMenu(tabs->tabs()[3]);
    Frames(1);
    EXPECT_GT(scroll->horizontalNormalizedPosition(), 0);
    EXPECT_LT(scroll->horizontalNormalizedPosition(), 0.7f);
    Frames(100);
    EXPECT_NEAR(scroll->horizontalNormalizedPosition(), 0.75f, 0.01f);
    // b and c pass the middle on the way to d without being selected.
    EXPECT_EQ(path, "ad");

    focus->OnBeginDrag({});
    // The middle of the strip is now at 0.3 * 400 + 150 = 270, inside b (200 to 300), but b is not
    // selected before the drag ends.
    scroll->setHorizontalNormalizedPosition(0.3f);
    Frames(3);
    EXPECT_EQ(path, "ad");
    focus->OnEndDrag({});
    Frames(100);
    EXPECT_EQ(path, "adb");
    EXPECT_NEAR(scroll->horizontalNormalizedPosition(), 0.25f, 0.01f);
}

TEST_F(TabsTest, TheSelectedTabWaitsForItsFormAndStaysWhereTheStripEnds) {
    // This leaves 300 to scroll, while e would need 400. At that end d stands exactly in the
    // middle, and still e has to stay selected.
    scroll->content()->SetSize(0, 600); // the last one never gets to the middle
    tabs->ResetSelection();
    Frames(2);
    FillStrip();
    Frames(50);
    tabs->SelectMenu(tabs->tabs()[4]);
    root().Get<TabSelectionFocus>()->SetFocusOnSelectedImmediate();
    Frames(50);
    EXPECT_EQ(path, "be");
}

TEST(ScrollUtils, SpringsCoverTheSameWayAtEveryFrameRate) {
    using CanvasUI::Scroll::ScrollUtils::SpringLerp;
    // The values fit steps of a millisecond that each cover 0.008 of what is left: 17 steps give 1
    // - 0.992^17 = 0.1276. Five seconds give no more than one second does: 1 - 0.992^1000 =
    // 0.99968.
    EXPECT_NEAR(SpringLerp(8, 1 / 60.0f), 0.1276f, 0.0001f);
    EXPECT_NEAR(SpringLerp(8, 5), 0.99968f, 0.00001f);
    EXPECT_EQ(SpringLerp(8, 0), 0);
    float left = 1;
    for (int i = 0; i < 10; ++i) left *= 1 - SpringLerp(8, 0.01f);
    EXPECT_NEAR(1 - left, SpringLerp(8, 0.1f), 0.0001f);
}

} // namespace Korvastel::Tabs
