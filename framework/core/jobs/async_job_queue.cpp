#include "framework/core/jobs/async_job_queue.h"
#include "engine/app/background.h"
#include "engine/time/clock.h"
#include "framework/core/debugging/simulator_request_queue.h"

namespace Korvastel::Extended {

void OfferStep(std::string_view queue, int32_t index, int32_t count, std::string_view name, Callback<> start) {
    RequestSimulation::Ask<bool>(Format("{2} step {0}/{1}", index + 1, count, queue), {{Format("Continue {0}", name), true}},
                                 [start = std::move(start)](bool) { start(); });
}

bool AsyncJobQueue::StartJob() {
    BeginWindow();
    _queue.stepStartHandler = {this, &AsyncJobQueue::HandleStep};
    return _queue.Start({this, &AsyncJobQueue::OnCompleted});
}

void AsyncJobQueue::HandleStep(const Queue::Step& step, Callback<> start) {
    _start = std::move(start);
    if (step.index > 0 && mustWait()) Background::After(0.001, {this, &AsyncJobQueue::EndWait});
    else StartStep();
}
void AsyncJobQueue::EndWait() {
    BeginWindow();
    StartStep();
}
void AsyncJobQueue::StartStep() {
    auto start = std::exchange(_start, {});
    if (debug) _queue.DebugStartStep(_queue.currentStep().name, std::move(start), debugTitle.empty() ? "Queue" : debugTitle);
    else start();
}

void AsyncJobQueue::BeginWindow() {
    _startFrame = Time::frame();
    _frameStartedAt = Time::realNow();
}

bool AsyncJobQueue::mustWait() const {
    auto elapsed = static_cast<float>(Time::realNow() - _frameStartedAt);
    if (minFPS <= 0 || elapsed <= 0) return false;
    return static_cast<float>(Time::frame() - _startFrame + 1) / elapsed <= minFPS;
}

} // namespace Korvastel::Extended
