#include "framework/content/delegates/property_delegate.h"
#include "framework/ui/binding_forms/effects/effect_player.h"
#include "framework/ui/binding_forms/effects/form_effect.h"
#include "framework/ui/binding_forms/lists/gui_list.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Effects {

using Test::Frames;

namespace {

// What a property shows after the first effect of the object was set to a time.
std::string Shown(SceneObject& object, float time, const std::string& component, const std::string& property) {
    object.Get<IScriptableEffect>()->setNormalizedTime(time);
    for (auto& candidate : object.components())
        if (auto* type = Types::Of(*candidate); type->simpleName == component) return ToText(type->FindProperty(property)->Get(candidate.get()));
    return "no " + component;
}

// Three elements, of 0.1, 0.3 and 0 seconds.
SceneObject& MakeComposite(const std::string& effect) {
    return MakeObject(R"({"name":"all","children":[
        {"name":"a","components":[{"class":"GUIEffectMoving","defaultTime":0.1}]},
        {"name":"b","components":[{"class":"GUIEffectMoving","defaultTime":0.3}]},
        {"name":"c","components":[{"class":"GUIEffectMoving","defaultTime":0}]}],"components":[)" + effect + "]}");
}
std::string TimesBelow(SceneObject& object) {
    std::string text;
    for (auto& child : object.children()) text += Format("{0:0.###} ", child->Get<IScriptableEffect>()->normalizedTime());
    return text;
}

} // namespace

TEST(Effects, ShowTheirValueAtEachTime) {
    struct Case {
        const char *effect, *component, *property;
        float time;
        const char* shown;
    };
    for (auto& [effect, component, property, time, shown] : std::initializer_list<Case>{
             {R"({"class":"GUIEffectMoving","startLocalPosition":[0,2,0],"endLocalPosition":[4,2,8]})", "RectTransform", "localPosition", 0.25f, "(1, 2, 2)"},
             {R"({"class":"GUIEffectMoving","endLocalPosition":[4,0,0],"curve":[[0,1],[1,3]]})", "RectTransform", "localPosition", 0.5f, "(8, 0, 0)"},
             {R"({"class":"GUIEffectRotating","endLocalAngles":[0,0,180]})", "RectTransform", "localEuler", 7, "(0, 0, 180)"},
             {R"({"class":"GUIEffectScaling"})", "RectTransform", "localScale", 0.5f, "(0.5, 0.5, 0.5)"},
             {R"({"class":"GUIEffectUIMoving","endAnchorPosition":[10,20]})", "RectTransform", "anchoredPosition", 0.5f, "(5, 10)"},
             {R"({"class":"GUIEffectUIColor","from":"000000","to":"FF000000"})", "Image", "color", 1, "(1, 0, 0, 0.5019608)"},
             {R"({"class":"GUIEffectUIColor","from":"000000","to":"FF000000","changeAlpha":true})", "Image", "color", 1, "(1, 0, 0, 0)"},
             {R"({"class":"GUIEffectBoolProperty","propertyDelegate":".:Image.raycastTarget"})", "Image", "raycastTarget", 0.5f, "True"},
             {R"({"class":"GUIEffectBoolProperty","propertyDelegate":".:Image.raycastTarget","inverse":true})", "Image", "raycastTarget", 0.5f, "False"},
             {R"({"class":"GUIEffectLerpProperty","propertyDelegate":".:Image.fillAmount","from":1,"to":0})", "Image", "fillAmount", 0.25f, "0.75"},
             {R"({"class":"GUIEffectLerpProperty","propertyDelegate":".:GUIEffectScaling.normalizedTime"},{"class":"GUIEffectScaling"})", "RectTransform", "localScale", 0.25f, "(0.25, 0.25, 0.25)"},
             {R"({"class":"GUIEffectVector2Property","propertyDelegate":".:RectTransform.pivot","yCurve":[[0,1,-1],[1,0,-1]]})", "RectTransform", "pivot", 0.25f, "(0.25, 0.75)"},
             {R"({"class":"GUIEffectVector3Property","propertyDelegate":".:RectTransform.localScale","to":[1,2,3]})", "RectTransform", "localScale", 0.5f, "(0.5, 1, 1.5)"},
             {R"({"class":"GUIEffectColorProperty","colorProperty":".:Image.color","from":"000000","to":"00FF00"})", "Image", "color", 1, "(0, 1, 0, 1)"}}) {
        auto& object = MakeObject(Format(R"({{"name":"x","rect":{{}},"components":[{{"class":"Image","color":"FFFFFF80"}},{0}]}})", effect));
        EXPECT_EQ(Shown(object, time, component, property), shown) << effect;
    }
}

TEST(Effects, AClipIsPosedAtATime) {
    Resources::AddFile("Rise.asset.json", R"({"class":"AnimationClip","length":2,"curves":[{"property":"position.y","curve":[[0,0,4],[2,8,4]]}]})");
    auto& object = MakeObject(R"({"name":"x","components":[{"class":"GUIEffectAnimation"}],"children":[{"name":"model","components":[{"class":"AnimationPlayer","clip":"Rise","playOnEnable":false}]}]})");
    object.Get<IScriptableEffect>()->setNormalizedTime(0.25f);
    EXPECT_FLOAT_EQ(object.children()[0]->transform().localPosition().y, 2);
}

TEST(Effects, OneThatLacksItsTargetSaysSoAndStays) {
    auto& object = MakeObject(R"({"name":"x","components":[{"class":"GUIEffectUIColor"}]})");
    Log::Capture log;
    object.Get<IScriptableEffect>()->setNormalizedTime(1);
    EXPECT_EQ(object.Get<IScriptableEffect>()->normalizedTime(), 0);
    EXPECT_EQ(log.text(), "Not initialized\n");
}

TEST(Effects, CompositesShareOutTheirTime) {
    struct Case {
        const char* effect;
        float time;
        const char* shown;
    };
    const char* mix = R"({"class":"GUIEffectMix","effects":[{"effect":"./a","start":0.2,"end":0.6},{"effect":"./b","curve":[[0,1,-1],[1,0,-1]]},{"effect":"./c","start":0.5,"end":0.5}]})";
    for (auto& [effect, time, shown] : std::initializer_list<Case>{
             {R"({"class":"GUIEffectGroup","getFromChildren":true})", 0.3f, "0.3 0.3 0.3 "},
             {mix, 0.1f, "0 0.9 0 "},
             {mix, 0.4f, "0.5 0.6 0 "},
             {mix, 0.75f, "1 0.25 1 "},
             {R"({"class":"GUIEffectQueue","effects":["./a","./b","./c"]})", 0.5f, "1 0.333 0 "},
             {R"({"class":"GUIEffectSequence","elements":[{"effect":"./a"},{},{"effect":"./c"},{"effect":"./b"}]})", 0.5f, "1 0.333 0 "}}) {
        auto& object = MakeComposite(effect);
        object.Get<IScriptableEffect>()->setNormalizedTime(time);
        EXPECT_EQ(TimesBelow(object), shown) << effect << " at " << time;
    }
    auto& sequence = MakeComposite(R"({"class":"GUIEffectSequence","elements":[{"effect":"./a"},{"effect":"./b"}]})");
    EXPECT_FLOAT_EQ(sequence.Get<IScriptableEffect>()->length(), 0.4f);
}

namespace {

class EffectPlayers : public testing::Test {
protected:
    // Plays over a second, in frames of a tenth.
    GUIEffectPlayer& MakePlayer(const std::string& fields, float length = 1) {
        auto& object = MakeObject(Format(R"({{"name":"x","components":[{{"class":"GUIEffectMoving","defaultTime":{0}}},{{"class":"GUIEffectPlayer","maxFpsDrop":0{1}}}]}})", length, fields));
        auto& player = *object.Get<GUIEffectPlayer>();
        player.finished.Add([this] { ++_finished; });
        return player;
    }
    static float TimeOf(const Component& player) { return player.sceneObject().Get<IScriptableEffect>()->normalizedTime(); }
    static std::string TimesOf(const Component& player, int frames) {
        std::string text = Format("{0:0.##} ", TimeOf(player));
        for (int i = 1; i < frames; ++i) {
            Frames(1, 0.1);
            text += Format("{0:0.##} ", TimeOf(player));
        }
        return text;
    }
    int _finished = 0;
};

} // namespace

TEST_F(EffectPlayers, GoOnFromWhereTheEffectStands) {
    auto& player = MakePlayer("");
    player.PlayEffect();
    EXPECT_EQ(TimesOf(player, 6), "0 0.1 0.2 0.3 0.4 0.5 ");
    player.PlayEffectInverse();
    EXPECT_EQ(TimesOf(player, 6), "0.5 0.4 0.3 0.2 0.1 0 ");
    EXPECT_TRUE(player.playing());
    Frames();
    EXPECT_FALSE(player.playing());
    EXPECT_EQ(_finished, 1);
    player.PlayEffect(true, 0);
    EXPECT_EQ(TimeOf(player), 1);
    EXPECT_EQ(_finished, 1); // it took no time
}

TEST_F(EffectPlayers, FallBehindInsteadOfJumpingAfterALongFrame) {
    auto& player = MakePlayer(R"(,"maxFpsDrop":20)");
    player.PlayEffect();
    Frames(1, 0.5);
    EXPECT_FLOAT_EQ(TimeOf(player), 0.05f);
    Frames(1, 0.05);
    EXPECT_FLOAT_EQ(TimeOf(player), 0.1f);
}

TEST_F(EffectPlayers, RepeatUntilTheyAreStopped) {
    auto& loop = MakePlayer(R"(,"playMode":"Loop")", 0.2f);
    loop.PlayEffect();
    EXPECT_EQ(TimesOf(loop, 6), "0 0.5 1 0 0.5 1 ");
    EXPECT_EQ(_finished, 1);
    loop.sceneObject().SetActive(false);
    EXPECT_FALSE(loop.playing());
    auto& pingPong = MakePlayer(R"(,"playMode":"PingPong")", 0.2f);
    pingPong.PlayEffect();
    EXPECT_EQ(TimesOf(pingPong, 6), "0 0.5 1 1 0.5 0 ");
    // What has no length, or has nothing to show, takes its frame too.
    MakePlayer(R"(,"playMode":"Loop")", 0).PlayEffect();
    MakePlayer(R"(,"playMode":"PingPong")", 0).PlayEffectInverse();
    Frames(3);
}

TEST_F(EffectPlayers, GlobalOnesFollowTheClockTogether) {
    auto& first = MakePlayer(R"(,"playMode":"PingPongGlobal")", 2);
    first.PlayEffect();
    Frames(5, 0.1);
    auto& second = MakePlayer(R"(,"playMode":"PingPongGlobal")", 2);
    second.PlayEffect();
    EXPECT_FLOAT_EQ(TimeOf(second), 0.25f);
    Frames(20, 0.1);
    EXPECT_FLOAT_EQ(TimeOf(first), 0.75f);
    EXPECT_EQ(TimeOf(first), TimeOf(second));
    Log::Capture log;
    MakePlayer(R"(,"playMode":7)").PlayEffect();
    EXPECT_EQ(log.text(), "Unknown play mode: 7\n");
}

} // namespace Korvastel::Effects

namespace Korvastel::Forms::Effects {

using Test::Frames;

TEST(FormEffect, AFormIsShownWhenItsEffectHasEnded) {
    auto& object = MakeObject(R"({"name":"form","components":[{"class":"GUIForm"},{"class":"GUIEffectScaling"},{"class":"GUIFormEffect"}]})");
    auto& form = *object.Get<GUIForm>();
    auto size = [&] { return object.transform().localScale().x; };
    Time::setScale(0); // a paused game still has screens
    form.Show();
    EXPECT_EQ(size(), 0);
    Frames(5, 0.05);
    EXPECT_EQ(size(), 1);
    EXPECT_FALSE(form.showed());
    Frames(2);
    EXPECT_TRUE(form.showed());
    form.Hide();
    Frames(2, 0.05);
    EXPECT_FLOAT_EQ(size(), 0.6f);
    form.Show(); // from there on
    Frames(1, 0.05);
    EXPECT_FLOAT_EQ(size(), 0.8f);
    object.SetActive(false);
    EXPECT_EQ(size(), 1);
    object.SetActive(true);
    Frames(2);
    object.Get<GUIFormEffect>()->hideEffect = false;
    form.Hide();
    EXPECT_TRUE(form.hided());
    EXPECT_EQ(size(), 1);
    form.Show(); // from the beginning
    EXPECT_EQ(size(), 0);
    object.Get<GUIFormEffect>()->showEffect = false;
    form.Show();
    EXPECT_EQ(size(), 1);
    object.Get<GUIFormEffect>()->HideImmediate();
    object.SetActive(false);
    form.Show();
    EXPECT_TRUE(form.showed());
    EXPECT_EQ(size(), 1);
}

namespace {

void AddMovingForm(const std::string& components) {
    Test::AddItem("Row", R"({"class":"GUIFormInfo"})");
    Resources::AddFile("Row@Template.template.json", R"({"name":"row","components":[{"class":"GUIEffectMoving"})" + components + "]}");
}
std::string TimesOf(const SceneObject& parent) {
    std::string text;
    for (auto& child : parent.children())
        if (child->isActive()) text += ToText(child->Get<Korvastel::Effects::IScriptableEffect>()->normalizedTime()) + ' ';
    return text;
}

} // namespace

TEST(ListSequenceEffect, MovesTheFormsOneAfterAnother) {
    AddMovingForm("");
    auto& object = MakeObject(R"({"name":"list","components":[{"class":"GUIListUILayoutGroup"},{"class":"SimpleFormInfoListItemProvider","formReference":"Row"},
        {"class":"GUIListSequenceEffect","lists":["."]}]})");
    auto& effect = *object.Get<Korvastel::Effects::IScriptableEffect>();
    auto& list = *object.Get<Lists::GUIList>();
    EXPECT_EQ(effect.length(), 0);
    list.SetItems({1, 2, 3, 4, 5});
    EXPECT_EQ(effect.length(), 1);
    effect.setNormalizedTime(0.5f);
    EXPECT_EQ(TimesOf(object), "1 1 0.5 0 0 ");
    effect.setNormalizedTime(1);
    list.AddItems({6});
    EXPECT_EQ(TimesOf(object), "1 1 1 1 1 1 "); // also the new one is there
}

TEST(FormReferenceEffect, MovesTheFormInItsPlace) {
    AddMovingForm(R"(,{"class":"GUIForm"})");
    auto& object = MakeObject(R"({"name":"place","components":[{"class":"GUIEffectFormReference"},{"class":"GUIViewFormReference","formReference":"Row"}]})");
    auto& effect = *object.Get<Korvastel::Effects::IScriptableEffect>();
    effect.setNormalizedTime(0.5f); // nobody is there yet
    object.Get<GUIView>()->Show();
    effect.setNormalizedTime(0.25f);
    EXPECT_EQ(TimesOf(object), "0.25 ");
}

} // namespace Korvastel::Forms::Effects
