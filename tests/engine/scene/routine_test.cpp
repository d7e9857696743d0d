#include "tests/support/scene_test.h"

namespace Korvastel::RoutineTest {

using Test::Frames;

class Runner : public Component {
public:
    std::string steps;
    RoutineHandle routine;
    struct Note { // written when the routine's frame goes
        std::string& steps;
        ~Note() { steps += '~'; }
    };

    Routine Waits() {
        steps += '0';
        co_await NextFrame();
        steps += '1';
        co_await Seconds(0.05);
        steps += '2';
        auto wait = Until([this] { return steps.size() > 3; });
        co_await wait;
        steps += '3';
    }
    Routine StopsItself() {
        Note note{steps};
        co_await NextFrame();
        StopRoutine(routine);
        steps += 'a'; // goes on to its next wait
        co_await NextFrame();
        steps += 'b';
    }
    Routine Inner(std::string text) {
        steps += text;
        co_await NextFrame();
        StopRoutine(routine);
        co_return;
    }
    Routine Outer() {
        Note note{steps};
        co_await Inner("inner");
        steps += "woken";
    }
    Routine Short() {
        co_await Nothing();
        steps += "same step";
    }
    Routine Nothing() { co_return; }
    Routine Throws() {
        co_await NextFrame();
        throw std::runtime_error("bad content");
    }
    Routine DestroysItsObject() {
        Note note{steps};
        co_await NextFrame();
        sceneObject().DestroyNow();
        steps += 'x';
        co_await NextFrame();
        steps += 'y';
    }
    Routine Places() {
        co_await NextStep();
        steps += Time::delta() == Time::StepLength ? "step " : "? ";
        co_await EndOfFrame();
        steps += "end ";
        co_await Seconds(0);
        steps += "frame";
    }
};
KORVASTEL_TYPE(Runner, "Test") {}

class Routines : public testing::Test {
protected:
    Runner& runner = SceneObject::Create("runner").Add<Runner>();
};

TEST_F(Routines, WaitForWhatTheyAsk) {
    auto routine = runner.StartRoutine(runner.Waits());
    EXPECT_EQ(runner.steps, "0");
    Frames();
    EXPECT_EQ(runner.steps, "01");
    Frames(2);
    EXPECT_EQ(runner.steps, "01");
    Frames();
    EXPECT_EQ(runner.steps, "012");
    Frames(2);
    EXPECT_TRUE(routine.isRunning());
    runner.steps += '.';
    Frames();
    EXPECT_EQ(runner.steps, "012.3");
    EXPECT_FALSE(routine.isRunning());
}

TEST_F(Routines, MayStopThemselves) {
    runner.routine = runner.StartRoutine(runner.StopsItself());
    Frames(3);
    EXPECT_EQ(runner.steps, "a~");
    runner.steps.clear();
    runner.routine = runner.StartRoutine(runner.Outer());
    Frames(3);
    EXPECT_EQ(runner.steps, "inner~"); // a stopped routine wakes nobody
    EXPECT_FALSE(runner.routine.isRunning());
}

TEST_F(Routines, GoOnInTheSameStepWhenWhatTheyAwaitIsOver) {
    EXPECT_FALSE(runner.StartRoutine(runner.Short()).isRunning());
    EXPECT_EQ(runner.steps, "same step");
}

TEST_F(Routines, EndWithTheirObjectButNotWithTheirComponent) {
    auto routine = runner.StartRoutine(runner.Waits());
    runner.setEnabled(false);
    Frames();
    EXPECT_EQ(runner.steps, "01");
    runner.sceneObject().SetActive(false);
    runner.sceneObject().SetActive(true);
    Frames(10);
    EXPECT_EQ(runner.steps, "01");
    EXPECT_FALSE(routine.isRunning());

    auto held = Share(runner);
    runner.StartRoutine(runner.DestroysItsObject());
    Frames(2);
    EXPECT_EQ(held->steps, "01x~");
    Log::Capture log;
    EXPECT_FALSE(runner.StartRoutine(runner.Waits()).isRunning());
    EXPECT_TRUE(log.Contains("can't start on an inactive object"));
}

TEST_F(Routines, LogWhatTheyThrow) {
    runner.StartRoutine(runner.Throws());
    Log::Capture log;
    Frames(2);
    EXPECT_EQ(log.text(), "/runner (Korvastel.RoutineTest.Runner).routine: bad content\n");
}

TEST_F(Routines, AwaitEachPlaceInTheFrame) {
    runner.StartRoutine(runner.Places());
    Frames();
    EXPECT_EQ(runner.steps, "step end ");
    Frames();
    EXPECT_EQ(runner.steps, "step end frame");
}

} // namespace Korvastel::RoutineTest
