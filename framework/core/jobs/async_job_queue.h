#pragma once
#include "framework/core/jobs/async_job_base_queue.h"

namespace Korvastel::Extended {

// Runs jobs one after another as weighted steps, whatever their results, and keeps the app responsive meanwhile.
class AsyncJobQueue final : public Jobs::AsyncJob {
public:
    // Each step waits until a developer continues it in the overlay.
    bool debug = false;
    std::string debugTitle;
    // When no more frames than this were drawn in a second, measured since the start or the last wait, the queue waits before its
    // next step. 0 never waits.
    float minFPS = 0;

    // Before the start. Without a name the step is called after the job's class.
    void AddJob(std::shared_ptr<IAsyncJob> job, float weight, std::string name = {}) { _queue.AddJob(std::move(job), weight, std::move(name)); }
protected:
    bool StartJob() override;
    float GetActiveProgress() const override { return _queue.CalculateProgress(); }
private:
    using Queue = AsyncJobBaseQueue<IAsyncJob>;
    void HandleStep(const Queue::Step& step, Callback<> start);
    void StartStep();
    void EndWait();
    void BeginWindow();
    bool mustWait() const;

    Queue _queue;
    Callback<> _start; // of the step that is held up
    int64_t _startFrame = 0;
    double _frameStartedAt = 0;
};

} // namespace Korvastel::Extended
