#include "framework/core/jobs/async_job_loop.h"
#include "engine/time/clock.h"

namespace Korvastel::Jobs {

AsyncJobLoop::AsyncJobLoop(Component& context, Routine loop, bool immediate) : _context(&context), _loop(loop.Release()), _immediate(immediate) {
    _loop.promise().state = &_state;
    _state.leaf = _loop;
}
AsyncJobLoop::~AsyncJobLoop() {
    if (_loop) _loop.destroy();
}

bool AsyncJobLoop::StartJob() {
    if (!_immediate) return _context && _context->StartRoutine(RunInSlices()).state();
    while (Step()) {}
    End();
    return true;
}

Routine AsyncJobLoop::RunInSlices() {
    struct Stop { // also when the component stops the routine
        AsyncJobLoop& job;
        ~Stop() {
            if (!job.done()) job.Abandon();
        }
    } stop{*this};
    double inThisFrame = 0, total = 0;
    for (int count = 1;; ++count) {
        double startedAt = Time::realNow();
        if (!Step()) break;
        double taken = Time::realNow() - startedAt;
        total += taken;
        inThisFrame += taken;
        if (inThisFrame + total / count <= 1 / targetFPS) continue; // there is time for one more
        inThisFrame = 0;
        co_await NextFrame();
    }
    End();
}

bool AsyncJobLoop::Step() {
    _state.leaf.resume();
    if (_state.hasEnded()) {
        if (_loop.promise().error) std::rethrow_exception(_loop.promise().error);
        return false;
    }
    if (_state.wait == RoutineState::Wait::Frame) return true;
    Log::Error("Loop should work only with NULL");
    return false;
}

void AsyncJobLoop::End() {
    std::exchange(_loop, {}).destroy();
    OnCompleted();
}

} // namespace Korvastel::Jobs
