#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "framework/core/jobs/async_job_queue.h"
#include "framework/core/jobs/simulated_request.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Extended::RequestSimulation {

using Queue = SimulatorRequestQueue;
using Test::Frames;
using Test::PressKey;

static std::string Shown() {
    if (!Queue::shown()) return "nothing";
    std::string text = Queue::shown()->message;
    for (auto& result : Queue::shown()->results) text += ' ' + result.header;
    for (auto& option : Queue::shown()->options) text += ' ' + option.header;
    return text;
}

TEST(SimulatedRequest, WaitsForTheDevelopersAnswer) {
    int options = 0;
    auto first = SimulatedRequest<std::string>::Create("Login?");
    first->AddResults({{"Name", [] { return std::string("Mara"); }}, {"Number", [] { return 5; }}}).AddOptions({{"Copy", [&] { ++options; }}, {"Open", nullptr}});
    auto second = SimulatedRequest<int>::Create("Next?");
    first->Start();
    second->Start();
    EXPECT_EQ(Shown(), "Login? [1] Error [2] Name [3] Number [A] Copy [B] Open");
    PressKey('A');
    PressKey('A');
    EXPECT_EQ(options, 2);
    EXPECT_FALSE(first->done());
    PressKey('2');
    EXPECT_EQ(first->result(), "Mara");
    EXPECT_EQ(Shown(), "Next? [1] Error");
    PressKey('1');
    EXPECT_TRUE(second->done());
    EXPECT_EQ(second->result(), 0);
    EXPECT_EQ(Shown(), "nothing");
    EXPECT_EQ(Scenes::FindAll<Queue>().size(), 1u);
}

TEST(SimulatedRequest, IsAnsweredByAClick) {
    Screen::SetSize(500, 500);
    auto job = SimulatedRequest<int>::Create("Count?");
    job->AddResults({{"Five", [] { return 5; }}});
    job->Start();
    Frames(2);
    Input::FeedTouch(1, {375, 445}, Touch::Phase::Began); // the right one of two buttons below the question
    Frames();
    Input::FeedTouch(1, {375, 445}, Touch::Phase::Ended);
    Frames();
    EXPECT_EQ(job->result(), 5);
}

TEST(SimulatedRequest, RefusesAnAnswerOfAnotherType) {
    auto request = std::make_shared<Queue::RequestData>();
    request->AddResult("Number", [] { return 5; });
    auto job = CreateJob<std::string>(request);
    job->Start();
    Log::Capture log;
    PressKey('1');
    EXPECT_FALSE(job->done());
    EXPECT_TRUE(log.Contains("SimulatorRequestQueue).OnFrame"));
}

TEST(JobQueue, IsContinuedByHandInDebugMode) {
    auto queue = Make<AsyncJobQueue>();
    queue->debug = true;
    queue->debugTitle = "App initialization";
    int steps = 0;
    for (const char* name : {"content", "login"}) queue->AddJob(Jobs::AsyncJobUtils::JobFromAction([&] { ++steps; }), 1, name);
    queue->Start();
    EXPECT_EQ(Shown(), "App initialization step 1/2 [1] Continue content");
    PressKey('1');
    EXPECT_EQ(steps, 1);
    EXPECT_EQ(Shown(), "App initialization step 2/2 [1] Continue login");
    PressKey('1');
    EXPECT_TRUE(queue->done());
}

} // namespace Korvastel::Extended::RequestSimulation
