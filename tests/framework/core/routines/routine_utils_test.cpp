#include "framework/core/routines/component_routine_utils.h"
#include "framework/core/routines/routine_singleton.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Utils {

using Test::Frames;

class Script : public Component {
public:
    std::string log;
    int count = 0;
    RoutineSingleton singleton;

    Routine Count(int32_t from) {
        for (count = from;; ++count) co_await NextFrame();
    }
    Routine Other() {
        while (true) {
            log += '.';
            co_await NextFrame();
        }
    }
    Routine Steps(int32_t steps) {
        for (int32_t i = 0; i < steps; ++i) co_await NextFrame();
        log += "end ";
    }
    Routine WaitsRealTime() {
        co_await WaitForRealtimeSeconds(0.1);
        log += "real";
    }
    Routine Waits() {
        co_await singleton;
        log += "idle ";
    }
    Routine StopsItself() {
        singleton.Stop();
        co_await NextFrame();
        log += "never";
    }
    Callback<> Say(std::string what) {
        return [this, what] { log += what + ' '; };
    }
    std::string Log() { return std::exchange(log, {}); }
};
KORVASTEL_TYPE(Script, "Test") {}

TEST(RoutineUtils, StopAndRestartByMethod) {
    auto& script = SceneObject::Create("script").Add<Script>();
    ComponentRoutineUtils::StartRoutine(script, &Script::Other);
    ComponentRoutineUtils::StartRoutine(script, &Script::Count, 0);
    Frames(3);
    EXPECT_EQ(script.count, 3);
    ComponentRoutineUtils::RestartRoutine(script, &Script::Count, 10);
    Frames();
    EXPECT_EQ(script.count, 11);
    ComponentRoutineUtils::StopRoutine(script, &Script::Count);
    Frames();
    EXPECT_EQ(script.count, 11);
    EXPECT_EQ(script.log, "......");
}

TEST(RoutineUtils, CallAfterAWait) {
    auto& script = SceneObject::Create("script").Add<Script>();
    ComponentRoutineUtils::WaitFrames(script, 0, script.Say("now"));
    ComponentRoutineUtils::WaitTime(script, 0, script.Say("now"));
    ComponentRoutineUtils::WaitWhile(script, [](Script& of) { return of.count > 0; }, script.Say("now"));
    EXPECT_EQ(script.Log(), "now now now ");

    script.count = 1;
    ComponentRoutineUtils::WaitWhile(script, [](Script& of) { return of.count > 0; }, script.Say("condition"));
    ComponentRoutineUtils::WaitFrames(script, 2, script.Say("frames"));
    ComponentRoutineUtils::WaitTime(script, 0.05f, script.Say("time"));
    ComponentRoutineUtils::WaitForEndOfFrame(script, script.Say("end"));
    ComponentRoutineUtils::WaitFrames(script, 1, nullptr);
    Frames();
    EXPECT_EQ(script.Log(), "end ");
    Frames();
    EXPECT_EQ(script.Log(), "frames ");
    script.count = 0;
    Frames();
    EXPECT_EQ(script.Log(), "condition time ");
}

TEST(RoutineUtils, WaitForRealTimeWhileTheGameStands) {
    auto& script = SceneObject::Create("script").Add<Script>();
    Time::setScale(0);
    Frames(); // real time goes on within a frame, for as long as that takes
    script.StartRoutine(script.WaitsRealTime());
    Frames(4);
    EXPECT_EQ(script.log, "");
    Frames(2);
    EXPECT_EQ(script.log, "real");
}

TEST(RoutineSingleton, RunsOneAtATime) {
    auto& script = SceneObject::Create("script").Add<Script>();
    auto& singleton = script.singleton;
    singleton.stateChanged.Add(script.Say("changed"));
    singleton.Start(script, script.Steps(0), script.Say("callback")); // over in its first step
    EXPECT_EQ(script.Log(), "end callback changed ");

    singleton.Start(script, script.Steps(2), script.Say("callback"));
    singleton.Start(script, script.Steps(0), script.Say("ignored"));
    script.StartRoutine(script.Waits());
    EXPECT_TRUE(singleton.inProcess());
    EXPECT_EQ(script.Log(), "changed ");
    Frames(3);
    EXPECT_EQ(script.Log(), "end callback changed idle ");
    EXPECT_FALSE(singleton.inProcess());

    singleton.Start(script, script.Steps(2), script.Say("callback"));
    singleton.Stop(false);
    singleton.Stop();
    Frames(3);
    EXPECT_EQ(script.Log(), "changed ");
    singleton.Start(script, script.StopsItself(), script.Say("callback"));
    Frames(2);
    EXPECT_EQ(script.Log(), "changed ");
}

TEST(RoutineSingleton, IsFreeAgainWhenItsComponentWasSwitchedOff) {
    auto& script = SceneObject::Create("script").Add<Script>();
    auto& other = SceneObject::Create("other").Add<Script>();
    other.singleton.Start(script, script.Steps(5), {});
    script.sceneObject().SetActive(false);
    EXPECT_FALSE(other.singleton.inProcess());
    {
        Log::Capture log;
        other.singleton.Start(script, script.Steps(0)); // refused
        EXPECT_TRUE(log.Contains("a routine can't start"));
    }
    other.singleton.Start(other, other.Steps(0));
    EXPECT_EQ(other.Log(), "end ");
    script.sceneObject().DestroyNow();
    other.singleton.Stop();
}

} // namespace Korvastel::Utils
