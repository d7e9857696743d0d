#include "framework/ui/binding_forms/forms/gui_default_layer.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Forms {

using Test::AddForm;
using Test::AddItem;
using Test::Frames;

namespace {

std::string calls;

class Title : public GUIView, public virtual IGUIViewParamsHandler, public virtual IGUIViewSavable {
public:
    int32_t page = 0; // to which the player has turned
private:
    void OnLoadData(Json::Hash& data) override { page = FromValue<int32_t>(data["page"]); }
    void OnSaveData(Json::Hash& data) override { data.Set("page", page); }
    void OnParams(const GUIFormArgs& args) override {
        if (args->Has("Item")) calls += "params:" + ToText(args->Get("Item")) + ' ';
    }
    void OnShow() override { calls += "view+ "; }
    void OnHide() override {
        calls += "view- ";
        page = 0;
    }
};
KORVASTEL_TYPE(Title, "Test") {}

// An animation of so many frames.
class Fade : public Component, public virtual IFormAppearance {
public:
    int32_t frames = 0;
    bool isReady() const override { return _left == 0; }
    void Show(bool immediate) override { _left = immediate ? 0 : frames; }
    void Hide(bool immediate) override { _left = immediate ? 0 : frames; }
    void OnFrame() override { _left = std::max(_left - 1, 0); }
private:
    int _left = 0;
};
KORVASTEL_TYPE(Fade, "Test") { type.Field("frames", &Fade::frames); }

class FormsTest : public testing::Test {
protected:
    FormsTest() {
        calls.clear();
        AddItem("Layer", R"({"class":"GUILayerInfo"})");
        AddForm("Quick", R"({"class":"Title"},{"class":"Fade"})");
        AddForm("Slow", R"({"class":"Title"},{"class":"Fade","frames":3})");
        AddItem("Broken", R"({"class":"GUIFormInfo","layer":"Layer"})");
    }
    template<class L> L& MakeLayer() {
        auto& root = MakeObject(R"({"name":"ui","active":false,"components":[{"class":"GUIFormManager"}],"children":[{"name":"layer"}]})");
        auto& layer = root.children()[0]->Add<L>();
        layer.layerReference.itemName = "Layer";
        root.SetActive(true);
        if constexpr (std::derived_from<L, GUIDefaultLayer>) {
            layer.loadTemplateImmediate = true;
            Follow(layer.beforeShow, "before+ ");
            Follow(layer.afterShow, "after+ ");
            Follow(layer.beforeHide, "before- ");
            Follow(layer.afterHide, "after- ");
            Follow(layer.beforeFormUpdate, "update ");
        }
        return layer;
    }
    void Follow(Event<IGUIFormInfo*>& event, const char* what) {
        event.Add([what](IGUIFormInfo*) { calls += what; });
    }
    IGUIFormInfo& Form(const char* name) { return *DB::DBList::GetItem<IGUIFormInfo>(name, true); }
    void Open(const char* name, const char* label, GUIFormArgs args = nullptr) {
        GUIFormManagerUtils::SimpleOpenParams params;
        params.formInfo = &Form(name);
        params.argArray = args;
        params.callback = [label](GUIForm* form) { calls += std::string(label) + (form ? "=form " : "=none "); };
        GUIFormManagerUtils::SimpleOpen(params);
    }
    void Close(const char* name, const char* label) {
        GUIFormManagerUtils::SimpleCloseParams params;
        params.formInfo = &Form(name);
        params.callback = [label] { calls += std::string(label) + ' '; };
        GUIFormManagerUtils::SimpleClose(params);
    }
    std::string Calls() { return std::exchange(calls, {}); }
};

} // namespace

TEST_F(FormsTest, OpensAndClosesWithinTheCallWhenNothingTakesTime) {
    auto& layer = MakeLayer<GUIDefaultLayer>();
    auto args = GUIFormArgArray::Create();
    args->Add("item", 5).Add("ITEM", 6);
    Open("Quick", "open", args);
    EXPECT_EQ(Calls(), "before+ params:5 view+ open=form after+ ");
    auto* form = GUIFormManagerUtils::FindFormInstance(Form("Quick"));
    ASSERT_TRUE(form);
    EXPECT_TRUE(form->showed());
    EXPECT_EQ(form->sceneObject().path(), "/ui/layer/Quick");
    Open("Quick", "again");
    EXPECT_EQ(Calls(), "again=form ");
    form->Close();
    EXPECT_EQ(Calls(), "before- view- after- ");
    EXPECT_FALSE(GUIFormManagerUtils::IsActiveForm(Form("Quick")));
    Open("Quick", "reopened");
    EXPECT_EQ(Calls(), "before+ view+ reopened=form after+ ");
    EXPECT_EQ(layer.GetRecords().size(), 1u);
}

TEST_F(FormsTest, ANewerRequestTakesThePlaceOfTheRunningOne) {
    auto& layer = MakeLayer<GUIDefaultLayer>();
    Open("Slow", "open");
    Frames();
    layer.OpenForm({&Form("Slow"), false, {}, nullptr}, [](const OpenGUIFormResult&) { calls += "joined "; });
    EXPECT_EQ(Calls(), "before+ view+ update ");
    Frames(3);
    EXPECT_EQ(Calls(), "open=form joined after+ ");
    Close("Slow", "close");
    Frames();
    Open("Slow", "back"); // the same instance is shown again
    EXPECT_EQ(Calls(), "before- view- close before+ view+ ");
    Frames();
    Close("Slow", "closed");
    Frames(4);
    EXPECT_EQ(Calls(), "back=form before- view- closed after- ");
}

TEST_F(FormsTest, WhatWasOnItsWayGoesOnWhenTheLayerIsBack) {
    auto& layer = MakeLayer<GUIDefaultLayer>();
    for (bool opens : {true, false}) {
        if (opens) Open("Slow", "open");
        else Close("Slow", "close");
        Frames();
        layer.sceneObject().SetActive(false);
        Frames(5);
        Calls();
        layer.sceneObject().SetActive(true);
        Frames(5);
        EXPECT_NE(Calls().find(opens ? "open=form" : "close"), std::string::npos);
    }
}

TEST_F(FormsTest, AnswersWhenATemplateIsMissingOrTheLayerIsGone) {
    MakeLayer<GUIDefaultLayer>();
    {
        Log::Capture log;
        Open("Broken", "open");
        Open("Broken", "again");
        EXPECT_EQ(log.text(), "No template for form Broken\nNo template for form Broken\n");
    }
    EXPECT_EQ(Calls(), "before+ open=none before+ again=none ");
    Scenes::FindObject("ui")->DestroyNow();
    Open("Quick", "open");
    Close("Quick", "close");
    EXPECT_EQ(Calls(), "open=none close ");
}

TEST_F(FormsTest, BearListenersThatCloseTheFormWhileItOpens) {
    auto& layer = MakeLayer<GUIDefaultLayer>();
    layer.beforeFormShow.Add([&](IGUIFormInfo* info) { GUIFormManagerUtils::SimpleClose(*info); });
    Open("Quick", "open");
    EXPECT_EQ(Calls(), "before+ open=none before- after- ");
    layer.beforeFormShow.Clear();
    Open("Slow", "open");
    layer.CloseAllForms();
    Frames(5);
    EXPECT_EQ(Calls(), "before+ view+ view- "); // dropped, not answered
    EXPECT_TRUE(layer.GetRecords().empty());
}

TEST_F(FormsTest, AStackLayerBringsBackTheFormBeforeAsItWasLeft) {
    auto& layer = MakeLayer<GUIStackLayer>();
    Open("Quick", "quick");
    auto page = [&]() -> int32_t& { return GUIFormManagerUtils::FindFormInstance(Form("Quick"))->sceneObject().Need<Title>().page; };
    page() = 3;
    Open("Slow", "slow");
    Frames(4);
    EXPECT_FALSE(GUIFormManagerUtils::IsActiveForm(Form("Quick")));
    EXPECT_TRUE(layer.canGoBack());
    Close("Slow", "back");
    Frames(4);
    ASSERT_TRUE(GUIFormManagerUtils::IsActiveForm(Form("Quick")));
    EXPECT_EQ(page(), 3);
    EXPECT_FALSE(layer.canGoBack());
}

TEST_F(FormsTest, ASimpleLayerOpensTheSameFormSeveralTimes) {
    auto& layer = MakeLayer<GUISimpleLayer>();
    for (int i = 0; i < 2; ++i) layer.OpenForm({&Form("Slow"), false, {}, nullptr});
    ASSERT_EQ(layer.GetRecords().size(), 2u);
    layer.GetRecords()[0]->formInstance->Close();
    ASSERT_EQ(layer.GetRecords().size(), 1u);
    EXPECT_EQ(layer.GetRecords()[0]->id, 1);
    EXPECT_TRUE(layer.GetRecords()[0]->formInstance->showed());
}

TEST_F(FormsTest, WarmedFormsAreOpenedWithoutMakingNewOnes) {
    auto& layer = MakeLayer<GUISimpleLayer>();
    layer.AddToPool(Form("Quick"), true, 3);
    auto* pool = layer.sceneObject().GetBelow<Pooling::Private::InstancePool>(Search::All);
    ASSERT_TRUE(pool);
    for (int i = 0; i < 3; ++i) layer.OpenForm({&Form("Quick"), false, {}, nullptr});
    EXPECT_EQ(pool->totalCount(), 3);
}

TEST(FormArgs, CarryCallbacksOfTheRightShapeOnly) {
    auto args = GUIFormArgArray::Create();
    std::string heard;
    args->AddCallback("callback", Callback<int32_t, std::string>([&](int32_t number, std::string text) { heard = text + std::to_string(number); }));
    auto* callback = Cast<FormCallback>(args->Get("Callback").object());
    ASSERT_TRUE(callback);
    callback->Invoke(std::vector<Value>{"4", "x"});
    EXPECT_EQ(heard, "x4");
    EXPECT_THROW(callback->Invoke({}), InvalidConversion);
    EXPECT_TRUE(args->Get("other").isNone());
}

} // namespace Korvastel::Forms
