#include "engine/animation/animation_player.h"
#include "engine/animation/animator.h"
#include "framework/core/scene/animation_utils.h"
#include "tests/support/scene_test.h"

namespace Korvastel::AnimationTest {

using Test::Frames;

static std::string heard;

class Lamp final : public Component {
public:
    Color color = Color::White();
    int watts = 0;
    float glow() const { return _glow; }
    void setGlow(float glow) { _glow = glow; }
    void Shoot() { heard += "Shoot "; }
    void Fade() { heard += "Fade "; }
    void Vanish() { sceneObject().DestroyNow(); }
private:
    float _glow = 0;
};
KORVASTEL_TYPE(Lamp, "Test") {
    type.Field("color", &Lamp::color);
    type.Field("watts", &Lamp::watts);
    type.Property("glow", &Lamp::glow, &Lamp::setGlow);
    type.Method("Shoot", &Lamp::Shoot);
    type.Method("Fade", &Lamp::Fade);
    type.Method("Vanish", &Lamp::Vanish);
}

class Animation : public testing::Test {
protected:
    Animation() {
        heard.clear();
        // Each clip moves something of its own.
        Resources::AddFile("Idle.asset.json", R"({"class":"AnimationClip","loop":true,"length":1,"curves":[{"property":"position.y","curve":[[0,0,1],[1,1,1]]}]})");
        Resources::AddFile("Run.asset.json", R"({"class":"AnimationClip","loop":true,"length":1,"curves":[{"path":"leg","property":"rotation.z","curve":[[0,0,90],[1,90,90]]}]})");
        Resources::AddFile("Attack.asset.json", R"({"class":"AnimationClip","length":0.8,"events":[{"function":"Shoot","time":0.3},{"function":"Fade","time":0.8}],
            "curves":[{"path":"leg","property":"scale","curve":[[0,1],[0.8,3]]}]})");
        Resources::AddFile("Swing.asset.json", R"({"class":"AnimationClip","length":0.4,"curves":[{"property":"position.x","curve":[[0,5],[0.4,5]]}]})");
        Resources::AddFile("Hero.asset.json", R"({"class":"AnimatorController",
            "parameters":[{"name":"IsMoving"},{"name":"Attack","kind":"Trigger"},{"name":"AttackSpeed","kind":"Float","value":1},{"name":"IsDeath"}],
            "states":[
                {"name":"Idle","clip":"Idle","transitions":[{"to":"Run","conditions":[{"parameter":"IsMoving"}]}]},
                {"name":"Run","clip":"Run","transitions":[{"to":"Idle","blend":0.2,"conditions":[{"parameter":"IsMoving","test":"IsOff"}]}]},
                {"name":"Attack","clip":"Attack","speedParameter":"AttackSpeed","transitions":[{"to":"Idle"}]},
                {"name":"Death"}],
            "anyState":[{"to":"Attack","conditions":[{"parameter":"Attack"}]},{"to":"Death","conditions":[{"parameter":"IsDeath"}]}]})");
    }
    SceneObject& MakeHero(const char* component) {
        return MakeObject(std::string(R"({"name":"hero","components":[{"class":"Lamp"},)") + component + R"(],"children":[{"name":"leg"}]})");
    }
    // In frames of 0.05 s.
    static void Run(double seconds) { Frames(RoundToInt(seconds * 20), 0.05); }
    static Transform& Leg(SceneObject& hero) { return hero.FindChild("leg")->transform(); }
};

TEST_F(Animation, PlayerPosesNamedClips) {
    Resources::AddFile("Light.asset.json", R"({"class":"AnimationClip","length":2,"events":[{"function":"Fade","time":1}],"curves":[
        {"property":"scale","curve":[[0,1,1],[2,3,1]]},{"component":"Lamp","property":"color.a","curve":[[0,1,-0.5],[2,0,-0.5]]},
        {"component":"Lamp","property":"watts","curve":[[0,0,50],[2,100,50]]},{"component":"Lamp","property":"glow","curve":[[0,0,1],[2,2,1]]},
        {"path":"arm","property":"position","curve":[[0,1]]}]})");
    auto& hero = MakeHero(R"({"class":"AnimationPlayer","clip":"Light","clips":["Attack"]})");
    auto& player = *hero.Get<AnimationPlayer>();
    auto& lamp = *hero.Get<Lamp>();
    EXPECT_TRUE(player.isPlaying());
    Run(0.5);
    EXPECT_LT((hero.transform().localScale() - Vector3(1.5f, 1.5f, 1.5f)).magnitude(), 1e-5f);
    EXPECT_EQ(lamp.color.r, 1);
    EXPECT_NEAR(lamp.color.a, 0.75f, 1e-5f);
    EXPECT_EQ(lamp.watts, 25);
    EXPECT_NEAR(lamp.glow(), 0.5f, 1e-5f);
    EXPECT_EQ(heard, "");
    Run(1.6);
    EXPECT_EQ(heard, "Fade ");
    EXPECT_FALSE(player.isPlaying());
    EXPECT_EQ(lamp.watts, 100); // the end stays

    // A pose at a part of the clip, as effects show it.
    auto* state = player.FindState("Light");
    state->speed = 0;
    Utils::AnimationUtils::SetClipProgress(player, *state, 0.25f);
    EXPECT_EQ(lamp.watts, 25);
    EXPECT_EQ(state->time, 0);
    EXPECT_FALSE(player.Play("Nothing"));
    EXPECT_TRUE(player.Play("Attack"));
    Frames();
    EXPECT_EQ(lamp.watts, 0); // back where it stood before the first clip
}

TEST_F(Animation, AnimatorFollowsItsParameters) {
    auto& hero = MakeHero(R"({"class":"Animator","controller":"Hero"})");
    auto& animator = *hero.Get<Animator>();
    Run(0.3); // the first frame shows the start
    EXPECT_EQ(animator.stateName(), "Idle");
    EXPECT_FLOAT_EQ(hero.transform().localPosition().y, 0.25f);
    animator.SetBool("IsMoving", true);
    animator.SetBool("Unknown", true);
    animator.Update(0); // poses at once
    EXPECT_EQ(animator.stateName(), "Run");
    EXPECT_EQ(hero.transform().localPosition().y, 0); // the new clip doesn't move it
    hero.transform().setLocalPosition({0, 9, 0});
    Run(0.5);
    EXPECT_NEAR(Leg(hero).localEuler().z, 45, 1e-3f);
    EXPECT_EQ(hero.transform().localPosition().y, 9); // and leaves it alone

    animator.SetBool("IsMoving", false);
    Frames();
    EXPECT_NEAR(Leg(hero).localEuler().z, 45, 1e-3f); // passes over from here
    Run(0.1);
    EXPECT_NEAR(Leg(hero).localEuler().z, 22.5f, 1e-3f);
    Run(0.1);
    EXPECT_NEAR(Leg(hero).localEuler().z, 0, 1e-3f);
}

TEST_F(Animation, AttackReachesItsShotInTimeAndStartsAgain) {
    auto& hero = MakeHero(R"({"class":"Animator","controller":"Hero"})");
    auto& animator = *hero.Get<Animator>();
    animator.SetFloat("AttackSpeed", 2); // the shot at 0.3 s comes after 0.15 s
    animator.SetTrigger("Attack");
    Frames(8); // begins in the first one
    EXPECT_EQ(heard, "");
    Frames();
    EXPECT_EQ(heard, "Shoot ");
    EXPECT_EQ(animator.GetParameter("Attack"), 0);
    animator.SetTrigger("Attack");
    Frames(9);
    EXPECT_EQ(heard, "Shoot Shoot ");
    Frames(20);
    EXPECT_EQ(heard, "Shoot Shoot Fade ");
    EXPECT_EQ(animator.stateName(), "Idle");
    animator.SetFloat("AttackSpeed", INFINITY); // of a delay of 0
    animator.SetTrigger("Attack");
    Frames(2);
    EXPECT_EQ(heard, "Shoot Shoot Fade Shoot Fade ");
}

TEST_F(Animation, OneInstanceReplacesClipsOfASharedController) {
    auto& hero = MakeHero(R"({"class":"Animator","controller":"Hero"})");
    auto& other = MakeHero(R"({"class":"Animator","controller":"Hero"})");
    auto& animator = *hero.Get<Animator>();
    animator.SetBool("IsMoving", true);
    Frames();
    auto over = Make<AnimatorOverrideController>(animator.controller());
    auto overrides = over->overrides();
    ASSERT_EQ(overrides.size(), 3u);
    EXPECT_EQ(overrides[2].base->name(), "Attack");
    EXPECT_EQ(overrides[2].clip, nullptr);
    overrides[2].clip = Resources::Load<AnimationClip>("Swing");
    over->setOverrides(overrides);
    animator.setController(over.get());
    EXPECT_EQ(animator.stateName(), "Run"); // goes on

    animator.setController(Make<AnimatorOverrideController>(over.get()).get()); // takes the clips over, and the animator owns it
    over.reset();
    for (auto* each : {&animator, other.Get<Animator>()}) each->SetTrigger("Attack");
    Frames();
    EXPECT_EQ(hero.transform().localPosition().x, 5);
    EXPECT_EQ(other.transform().localPosition().x, 0);
}

TEST_F(Animation, RunsBetweenTheFrameHandlersAndStandsStillWhileOff) {
    auto& hero = MakeHero(R"({"class":"Animator","controller":"Hero","unscaledTime":true})");
    auto& animator = *hero.Get<Animator>();
    Time::setScale(0);
    Frames(3, 0.25);
    EXPECT_FLOAT_EQ(hero.transform().localPosition().y, 0.5f);
    animator.setEnabled(false);
    Frames(1, 0.25);
    animator.setEnabled(true);
    Frames(1, 0.25);
    EXPECT_FLOAT_EQ(hero.transform().localPosition().y, 0.75f);
    animator.SetBool("IsMoving", true);
    Frames();
    hero.SetActive(false);
    hero.SetActive(true);
    EXPECT_EQ(animator.GetParameter("IsMoving"), 0); // a pooled object begins anew
    Frames();
    EXPECT_EQ(animator.stateName(), "Idle");
}

TEST_F(Animation, FindsReplacedBonesAfterRebinding) {
    auto& hero = MakeHero(R"({"class":"Animator","controller":"Hero"})");
    auto& animator = *hero.Get<Animator>();
    animator.SetBool("IsMoving", true);
    Run(0.55);
    hero.FindChild("leg")->DestroyNow();
    SceneObject::Create("leg", &hero);
    Run(0.25);
    EXPECT_EQ(Leg(hero).localEuler().z, 0);
    animator.Rebind();
    animator.Update(0);
    EXPECT_NEAR(Leg(hero).localEuler().z, 67.5f, 1e-3f);
}

TEST_F(Animation, SurvivesBadContentAndMethodsThatDestroyIt) {
    Resources::AddFile("Bad.asset.json", R"({"class":"AnimatorController","parameters":[{"name":"On"}],"states":[
        {"name":"A","clip":"Odd","speedParameter":"Pace","transitions":[{"to":"B"},{"to":"A","conditions":[{"parameter":"Off"}]}]}]})");
    Resources::AddFile("Odd.asset.json", R"({"class":"AnimationClip","loop":true,"length":0,"events":[{"function":"Sing"},{"function":"Vanish"}],
        "curves":[{"component":"Lamp","property":"colour","curve":[]},{"component":"Harp","property":"x","curve":[]},{"property":"position.r","curve":[]}]})");
    Log::Capture log;
    Ref<SceneObject> hero = &MakeHero(R"({"class":"Animator","controller":"Bad"})");
    Frames(3);
    EXPECT_FALSE(hero);
    EXPECT_EQ(log.text(), "Bad: the transition from A to B names \"B\", which isn't there; it is left out.\n"
                          "Bad: the transition from A to A names \"Off\", which isn't there; it is left out.\n"
                          "Bad: the state A takes its speed from \"Pace\", which is no parameter.\n"
                          "Odd: /hero has no Lamp.colour that a clip can move.\n"
                          "Odd: /hero has no Harp.x that a clip can move.\n"
                          "/hero: no component has the method \"Sing\" that the clip Odd calls.\n");
}

} // namespace Korvastel::AnimationTest
