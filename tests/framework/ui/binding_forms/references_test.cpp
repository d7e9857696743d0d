/*
 * Checks how a place in one form shows another form: when the nested form appears, what replaces
 * it, which arguments reach it and how large it gets. Build makes a scene from JSON and keeps
 * pointers to the outer form, its data source and the reference. Label views write into one shared
 * string, and Calls() hands that over and empties it, so an expectation covers what happened since
 * the last read. The order in these texts matters, such as the old form hiding before the new one
 * shows.
 */
#include "engine/ui/rect_transform.h"
#include "framework/ui/binding_forms/forms/form_relations.h"
#include "framework/ui/binding_forms/references/form_reference.h"
#include "framework/ui/binding_forms/views/form_arg_views.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Forms::Reference {

using Test::AddForm;
using Test::AddItem;
using Test::Frames;

namespace {

// Lives as long as the program, so the fixture's constructor clears it to keep one test's
// leftovers out of the next.
std::string calls;

class Label : public GUIView, public virtual IGUIViewParamsHandler {
    void OnParams(const GUIFormArgs& args) override {
        if (args->Has("item")) calls += "args:" + ToText(args->Get("item")) + ' ';
    }
    void OnShow() override { calls += parentName() + "+ "; }
    void OnHide() override { calls += parentName() + "- "; }
    // Price and Name use the same view class; the name of the object they sit on is what tells
    // them apart in the log.
    std::string parentName() const { return Cast<Component>(parent())->sceneObject().name; }
};
KORVASTEL_TYPE(Label, "Test") {}

class Choice : public Korvastel::Binding::DataSource {
public:
    // Looked up anew at each read, so changing name changes both item and form. The tests call
    // MarkAsChanged afterwards to let the receivers know.
    DB::IDBItem* item() const { return DB::DBList::GetItem<DB::IDBItem>(name); }
    IGUIFormInfo* form() const { return Cast<IGUIFormInfo>(item()); }
    std::string name = "Price";
    int32_t amount = 5;
};
KORVASTEL_TYPE(Choice, "Test") {
    type.Property("item", &Choice::item);
    type.Property("form", &Choice::form);
    type.Property("amount", &Choice::amount);
}

class FormReferenceTest : public testing::Test {
protected:
    FormReferenceTest() {
        calls.clear();
        AddItem("Layer", R"({"class":"GUILayerInfo"})");
        AddForm("Price", R"({"class":"Label"})");
        AddForm("Name", R"({"class":"Label"})");
    }
    // A form with a reference and more components beside it.
    void Build(const std::string& components) {
        // The argument goes between the brackets of a JSON array, so it must be a comma-separated
        // row of objects without brackets of its own.
        auto& root = MakeObject(R"({"name":"outer","components":[{"class":"GUIForm"},{"class":"Choice"}],"children":[
            {"name":"place","rect":{"sizeDelta":[300,200]},"components":[)" + components + "]}]}");
        outer = root.Get<GUIForm>();
        choice = root.Get<Choice>();
        reference = root.GetBelow<GUIViewFormReference>();
    }
    std::string Calls() { return std::exchange(calls, {}); }
    GUIForm* outer = nullptr;
    Choice* choice = nullptr;
    GUIViewFormReference* reference = nullptr;
};

} // namespace

TEST_F(FormReferenceTest, ShowsTheNestedFormWithItsOwnView) {
    Build(R"({"class":"GUIViewFormReference","formReference":"Price","useFormArgs":true,"hasPool":true})");
    auto args = GUIFormArgArray::Create();
    args->Add("item", 3);
    outer->SetViewsParams(args);
    EXPECT_FALSE(reference->instance());
    outer->ShowViews();
    EXPECT_EQ(Calls(), "args:3 Price+ ");
    GUIForm* first = reference->instance();
    ASSERT_TRUE(first);
    EXPECT_EQ(first->sceneObject().path(), "/outer/place/Price");

    auto& price = *first->formInfo;
    reference->Init(&price, true); // the same again
    EXPECT_EQ(Calls(), "");
    reference->Init(DB::DBList::GetItem<IGUIFormInfo>("Name"), true);
    EXPECT_EQ(Calls(), "Price- Name+ ");
    // With hasPool the replaced form is kept, switched off; going back to Price below yields the
    // same pointer.
    EXPECT_FALSE(first->sceneObject().isActive());
    outer->HideViews();
    // The swap happens at once even while hidden, but Price is not told to show until the outer
    // form is shown again.
    reference->Init(&price, true); // while nobody sees it
    EXPECT_EQ(Calls(), "Name- ");
    EXPECT_EQ(reference->instance(), first);
    outer->ShowViews();
    EXPECT_EQ(Calls(), "Price+ ");
    reference->RestartAppearance();
    EXPECT_EQ(Calls(), "Price- Price+ ");
}

TEST_F(FormReferenceTest, FollowsWhatTheScreenChooses) {
    Build(R"({"class":"GUIViewFormReference"},{"class":"DataReceiverFormReference","sourceProperty":"/outer:Choice.form","clearArgsOnChange":false},
        {"class":"DataReceiverFormReferenceParams","params":["/outer:Choice.amount","/outer:Choice.form"]})");
    outer->ShowViews();
    EXPECT_EQ(Calls(), "args:5 args:5 Price+ ");
    choice->name = "Name";
    choice->amount = 6;
    // The form receiver acts first: Price hides and Name opens with the old 5, which
    // clearArgsOnChange false keeps. Then the parameter receiver brings the 6 to the form already
    // shown.
    choice->MarkAsChanged();
    EXPECT_EQ(Calls(), "Price- args:5 Name+ args:6 ");
    choice->name = "none of that name";
    choice->MarkAsChanged();
    EXPECT_FALSE(reference->instance());
    EXPECT_EQ(Calls(), "Name- ");
}

TEST_F(FormReferenceTest, ShowsTheFormThatLiesBesideAnItem) {
    AddItem("Stone", R"({"class":"GUILayerInfo"})");
    AddItem("Hero", R"({"class":"GUILayerInfo"})");
    Resources::AddFile("Hero@Form.asset.json", R"({"class":"GUIFormReferenceInfo","formReference":"Name"})");
    // The translator turns the chosen item into the form info beside it, and the receiver passes
    // that to the reference. Price is chosen at first and yields nothing here, though it is a form
    // itself.
    Build(R"({"class":"GUIViewFormReference"},{"class":"DataTranslatorDBItemGUIFormReferenceInfo","_itemProperty":"/outer:Choice.item"},
        {"class":"DataReceiverFormReference","sourceProperty":".:DataTranslatorDBItemGUIFormReferenceInfo.formInfo"})");
    outer->ShowViews();
    EXPECT_EQ(Calls(), "");
    choice->name = "Hero";
    choice->MarkAsChanged();
    EXPECT_EQ(Calls(), "Name+ ");
    choice->name = "Stone";
    choice->MarkAsChanged();
    EXPECT_EQ(Calls(), "Name- ");
}

TEST_F(FormReferenceTest, LeavesItsPlaceEmptyWithoutATemplate) {
    AddItem("Broken", R"({"class":"GUIFormInfo"})");
    Build(R"({"class":"GUIViewFormReference","formReference":"Broken"})");
    Log::Capture log;
    outer->ShowViews();
    EXPECT_EQ(log.text(), "No template for form Broken\n");
}

TEST_F(FormReferenceTest, FitsTheNestedRectangle) {
    struct Case {
        const char* initializer;
        Vector2 anchorMin, anchorMax, size;
    };
    // Size is the share of the 300 by 200 place between the anchors, plus sizeDelta. The template
    // alone gives 300 * 0.6 + 50 = 230 by 200 * 0.6 + 50 = 170. The first case fills the place;
    // the second takes the full width less 20 and keeps the 170; the third stretches the height
    // and keeps the 230.
    const Case cases[] = {
        {R"({"class":"FormReferenceAnchor"})", {0, 0}, {1, 1}, {300, 200}},
        {R"({"class":"FormReferenceAnchor","mode":"Horizontal","sizeDelta":[-20,0]})", {0, 0.3f}, {1, 0.9f}, {280, 170}},
        {R"({"class":"FormReferenceStretch","x":false})", {0.2f, 0}, {0.8f, 1}, {230, 200}},
    };
    Resources::AddFile("Price@Template.template.json", R"({"name":"x","rect":{"anchorMin":[0.2,0.3],"anchorMax":[0.8,0.9],"sizeDelta":[50,50]}})");
    for (auto& test : cases) {
        Build(std::string(R"({"class":"GUIViewFormReference","formReference":"Price"},)") + test.initializer);
        outer->ShowViews();
        auto& rect = *reference->instance()->sceneObject().Get<RectTransform>();
        EXPECT_EQ(rect.anchorMin(), test.anchorMin) << test.initializer;
        EXPECT_EQ(rect.anchorMax(), test.anchorMax) << test.initializer;
        EXPECT_NEAR(rect.size().x, test.size.x, 0.01f) << test.initializer;
        EXPECT_NEAR(rect.size().y, test.size.y, 0.01f) << test.initializer;
    }
}

namespace {

class WithResources : public GUIFormInfo, public virtual IGUIRelations {
    std::vector<IGUIFormInfo*> relations() const override { return {DB::DBList::GetItem<IGUIFormInfo>("Price")}; }
};
KORVASTEL_TYPE(WithResources, "Test") {}

} // namespace

TEST_F(FormReferenceTest, RelatedFormsOpenAndCloseTogether) {
    AddForm("Shop", "");
    // Gives Shop the class whose relations() names Price, so opening Shop is expected to bring
    // Price along.
    Resources::AddFile("Shop.asset.json", R"({"class":"WithResources","layer":"Layer"})");
    auto& ui = MakeObject(R"({"name":"ui","components":[{"class":"GUIFormManager"},{"class":"GUIFormRelationManager"}],
        "children":[{"name":"layer","components":[{"class":"GUIDefaultLayer","layerReference":"Layer","loadTemplateImmediate":true}]}]})");
    auto& manager = *ui.Get<GUIFormRelationManager>();
    auto& shop = *DB::DBList::GetItem<IGUIFormInfo>("Shop", true);
    GUIFormManagerUtils::SimpleOpen(shop);
    manager.UpdateRelations();
    // The second update finds Price open already and must not open it again, hence a single
    // Price+.
    manager.UpdateRelations();
    EXPECT_EQ(Calls(), "Price+ ");
    GUIFormManagerUtils::SimpleClose(shop);
    manager.UpdateRelations();
    EXPECT_EQ(Calls(), "Price- ");
}

} // namespace Korvastel::Forms::Reference
