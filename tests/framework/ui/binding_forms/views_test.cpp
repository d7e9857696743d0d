#include "framework/ui/binding_forms/views/form_arg_views.h"
#include "framework/ui/binding_forms/views/keyed_messages.h"
#include "framework/ui/binding_forms/views/ui_element_id.h"
#include "framework/ui/binding_forms/views/view_messages.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Forms::Binding {

using Test::AddForm;
using Test::AddItem;

namespace {

class Notes : public Component {
public:
    std::string text;
    int32_t number() const { return 7; }
    void Write() { text += "wrote "; }
    void Write(int32_t value) { text += "wrote" + std::to_string(value) + ' '; }
};
KORVASTEL_TYPE(Notes, "Test") {
    type.Property("number", &Notes::number);
    type.Property("text", &Notes::text);
    type.Overload<void()>("Write", &Notes::Write);
    type.Overload<void(int32_t)>("Write", &Notes::Write);
}

} // namespace

TEST(FormArgViews, PreferTheFormsArgumentOverTablesAbove) {
    auto& root = MakeObject(R"({"name":"root","components":[{"class":"Notes"},
        {"class":"GUIFormValueTable","values":[{"key":"Title","valueProperty":".:Notes.number"}]}],
        "children":[{"name":"view","components":[{"class":"GUIViewFormArg","key":"title"},{"class":"GUIFormObjectTranslator","key":"title","defaultValue":"none"}]}]})");
    auto& view = *root.GetBelow<Args::GUIViewFormArg>();
    EXPECT_EQ(view.value(), Value(7));
    EXPECT_EQ(root.GetBelow<Args::GUIFormObjectTranslator>()->value(), Value(7));
    auto args = GUIFormArgArray::Create();
    args->Add("TITLE", Value());
    view.OnParams(args);
    EXPECT_TRUE(view.hasValue());
    EXPECT_TRUE(view.value().isNone()); // given, though it is nothing
    view.OnParams(GUIFormArgArray::Create());
    EXPECT_EQ(view.value(), Value(7));
}

TEST(FormArgViews, SendTheFormsCallbackOrTheirOwn) {
    auto& root = MakeObject(R"({"name":"root","components":[{"class":"Notes"},
        {"class":"GUIViewFormArgCallback","callbackArgs":[".:Notes.number"],"defaultCallback":[".:Notes.Write"]}]})");
    auto& view = *root.Get<Args::GUIViewFormArgCallback>();
    view.SendCallback();
    EXPECT_EQ(root.Get<Notes>()->text, "wrote7 ");
    int32_t heard = 0;
    auto args = GUIFormArgArray::Create();
    args->AddCallback("callback", Callback<int32_t>([&](int32_t number) { heard = number; }));
    view.OnParams(args);
    view.SendCallback();
    EXPECT_EQ(heard, 7);
    args = GUIFormArgArray::Create();
    args->AddCallback("callback", Callback<>([] {}));
    view.OnParams(args);
    EXPECT_THROW(view.SendCallback(), InvalidConversion);
}

TEST(ViewMessages, AScreenOpensAnotherWithWhatItShows) {
    AddItem("Layer", R"({"class":"GUILayerInfo"})");
    AddForm("Details", R"({"class":"Notes"},{"class":"GUIViewFormArg","key":"item"},{"class":"GUIViewOnShowEvent","messages":[".:Notes.Write"]})");
    auto& ui = MakeObject(R"({"name":"ui","components":[{"class":"GUIFormManager"},{"class":"Notes"},
        {"class":"ShowGUIForm","formReference":"Details","args":[{"property":".:Notes.number"}]},{"class":"UIEventListener","key":"open","callback":[".:ShowGUIForm.Show"]}],
        "children":[{"name":"layer","components":[{"class":"GUISimpleLayer","layerReference":"Layer"}]},
                    {"name":"button","components":[{"class":"UIEventSource","key":"open"}]}]})");
    ui.GetBelow<Extended::Buttons::UIEventSource>()->Send();
    auto* form = GUIFormManagerUtils::FindFormInstance(*DB::DBList::GetItem<IGUIFormInfo>("Details"));
    ASSERT_TRUE(form);
    EXPECT_EQ(form->sceneObject().Get<Args::GUIViewFormArg>()->value(), Value(7));
    EXPECT_EQ(form->sceneObject().Get<Notes>()->text, "wrote ");
}

TEST(KeyedMessages, ReachListenersOfTheirKeyUpAndDown) {
    using namespace Extended::UI::Connection;
    auto& root = MakeObject(R"({"name":"root","components":[{"class":"Notes"},{"class":"UIRemoteMessageListener","key":"Close","callback":[".:Notes.Write"]}],
        "children":[{"name":"sender","components":[{"class":"UIRemoteMessage","key":"Close"}],"children":[
            {"name":"off","active":false,"components":[{"class":"UIRemoteMessageListener","key":"Close","callback":["/root:Notes.Write"]}]},
            {"name":"other","components":[{"class":"UIRemoteMessageListener","key":"close","callback":["/root:Notes.Write"]},{"class":"GUIViewFormArg","key":"close"}]}]}]})");
    auto& sender = *root.GetBelow<UIRemoteMessage>();
    auto& notes = *root.Get<Notes>();
    sender.SendToChildren();
    EXPECT_EQ(notes.text, "");
    sender.SendToParent();
    EXPECT_EQ(notes.text, "wrote ");
    sender.point = &root;
    sender.SendToChildren();
    EXPECT_EQ(notes.text, "wrote wrote ");

    auto args = GUIFormArgArray::Create();
    args->Add("close", 4);
    root.Get<UIRemoteMessageListener>()->HandleArgs(args);
    EXPECT_EQ(root.GetBelow<Args::GUIViewFormArg>()->value(), Value(4));
}

TEST(UIElements, AreFoundByIdWhileTheyAreOn) {
    using Extended::UI::UIElementId;
    MakeObject(R"({"name":"b","components":[{"class":"UIElementId","id":"play"}]})");
    auto& first = *UIElementId::FindWithId("PLAY");
    auto& second = MakeObject(R"({"name":"a","components":[{"class":"UIElementId","id":"Play"}]})");
    EXPECT_EQ(UIElementId::FindWithId("Play"), &first);
    first.sceneObject().SetActive(false);
    EXPECT_EQ(UIElementId::FindWithId("Play"), second.Get<UIElementId>());
    second.DestroyNow();
    EXPECT_FALSE(UIElementId::FindWithId("Play"));
}

} // namespace Korvastel::Forms::Binding
