#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/ui/selectable.h"
#include "framework/ui/binding_forms/forms/gui_default_layer.h"
#include "framework/ui/binding_forms/views/context_form.h"
#include "framework/ui/binding_forms/views/form_arg_views.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Forms::Binding::ContextForms {

using Test::AddItem;
using Test::Frames;

namespace {

// On a screen of 100 by 100 pixels, with one unit a pixel.
class ContextForms : public testing::Test {
protected:
    ContextForms() {
        Screen::SetSize(100, 100);
        AddItem("Layer", R"({"class":"GUILayerInfo"})");
        AddItem("Hint", R"({"class":"GUIFormInfo","layer":"Layer"})");
        Resources::AddFile("Hint@Template.template.json", R"({"name":"hint","rect":{},"components":[{"class":"GUIForm"},{"class":"GUIViewFormArg"}]})");
        _ui = &MakeObject(R"({"name":"ui","rect":{},"components":[{"class":"PointerDispatcher"},{"class":"Canvas","referenceSize":[0,0]},{"class":"GUIFormManager"}],
            "children":[{"name":"layer","rect":{},"components":[{"class":"GUIDefaultLayer","layerReference":"Layer","loadTemplateImmediate":true}]}]})");
    }
    // A button of 10 by 10.
    ShowContextForm& MakeElement(Vector2 position, const std::string& fields = "") {
        auto& element = MakeObject(Format(R"({{"name":"element","rect":{{"anchorMin":[0,0],"anchorMax":[0,0],"sizeDelta":[10,10],"position":[{0},{1}]}},"scale":[2,2,2],"components":[
            {{"class":"Image"}},{{"class":"Button"}},{{"class":"ShowContextForm","formInfo":"Hint","pointProperty":".:RectTransform.transform",
            "args":[{{"property":".:RectTransform.anchoredPosition"}}]{2}}}]}})", position.x, position.y, fields), _ui);
        auto& opener = *element.Get<ShowContextForm>();
        element.Get<Button>()->clicked.Add({&opener, &ShowContextForm::Show});
        return opener;
    }
    static void Press(Vector2 position) {
        Input::FeedTouch(0, position, Touch::Phase::Began);
        Frames();
    }
    static void Tap(Vector2 position) {
        Press(position);
        Input::FeedTouch(0, position, Touch::Phase::Ended);
        Frames();
    }
    static SceneObject* Hint() {
        auto* form = GUIFormManagerUtils::FindFormInstance(*DB::DBList::GetItem<IGUIFormInfo>("Hint"));
        return form ? &form->sceneObject() : nullptr;
    }
    static GUIDefaultLayer& Layer() { return *Scenes::Find<GUIDefaultLayer>(); }
    SceneObject* _ui;
};

} // namespace

TEST_F(ContextForms, FollowTheTappedElementUntilTheNextTap) {
    auto& left = MakeElement({10, 10});
    MakeElement({80, 10});
    Tap({10, 10});
    ASSERT_TRUE(Hint());
    EXPECT_EQ(Hint()->Get<Args::GUIViewFormArg>()->value(), Value(Vector2(10, 10)));
    left.transform().setPosition({11, 5, 0});
    Frames();
    EXPECT_EQ(Hint()->transform().position(), Vector3(11, 5));
    Tap({80, 10});
    ASSERT_TRUE(Hint());
    EXPECT_EQ(Hint()->transform().position(), Vector3(80, 10));
    EXPECT_EQ(Hint()->Get<Args::GUIViewFormArg>()->value(), Value(Vector2(80, 10)));
    Tap({80, 10});
    EXPECT_FALSE(Hint());
    Tap({80, 10});
    EXPECT_TRUE(Hint());
    Tap({50, 50});
    EXPECT_FALSE(Hint());
}

TEST_F(ContextForms, CloseWithThePressWhereThatIsWanted) {
    MakeElement({10, 10}, R"(,"closeOptions":"ByPress")");
    Tap({10, 10});
    Frames();
    EXPECT_TRUE(Hint());
    Press({50, 50});
    EXPECT_FALSE(Hint());
}

TEST_F(ContextForms, GoWithTheParentThatTheyWereGiven) {
    auto& element = MakeElement({30, 10}, R"(,"parent":".")").sceneObject();
    for (int i = 0; i < 2; ++i) {
        Tap({30, 10});
        ASSERT_TRUE(Hint());
        EXPECT_EQ(Hint()->parent(), &element);
        EXPECT_EQ(Hint()->transform().localScale(), Vector3(1, 1, 1));
        EXPECT_EQ(Hint()->transform().position(), Vector3(30, 10));
        Hint()->DestroyNow();
    }
}

TEST_F(ContextForms, DoNotComeBackWithTheirScreen) {
    auto& element = MakeElement({30, 10}, R"(,"parent":".")").sceneObject();
    for (bool destroyed : {false, true}) {
        element.Get<ShowContextForm>()->Show();
        ASSERT_TRUE(Hint());
        if (destroyed) element.DestroyNow();
        else element.SetActive(false);
        Frames();
        EXPECT_FALSE(Hint());
        if (!destroyed) element.SetActive(true);
    }
}

TEST_F(ContextForms, AreAtTheirPointWhenTheirTemplateComesLater) {
    Layer().loadTemplateImmediate = false;
    Vector3 shownAt;
    Layer().afterFormShow.Add([&](IGUIFormInfo*) { shownAt = Hint()->transform().position(); });
    MakeElement({30, 10}).Show();
    EXPECT_FALSE(Hint());
    Frames(3);
    ASSERT_TRUE(Hint());
    EXPECT_EQ(shownAt, Vector3(30, 10));
    EXPECT_FALSE(Layer().formCreated.hasHandlers());
}

} // namespace Korvastel::Forms::Binding::ContextForms
