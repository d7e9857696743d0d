#include "framework/core/time/sync_time_job.h"
#include "engine/app/background.h"
#include "engine/time/clock.h"
#include "framework/core/jobs/async_job_utils.h"

namespace Korvastel::Extended {

DateTime SyncTimeResult::GetSyncTime() const { return dateTime + TimeSpan((finishedAt - startedAt).ticks / 2) + (DateTime::UtcNow() - finishedAt); }

bool SyncTimeJob::StartJob() {
    GoOn();
    return true;
}

void SyncTimeJob::GoOn() {
    while (true) {
        if (_current) {
            if (!_current->done && Time::realNow() < _deadline) return Background::After(0.001, {this, &SyncTimeJob::GoOn});
            Weigh();
            if (_begun < attempts && attemptCooldown > 0) return Background::After(attemptCooldown, {this, &SyncTimeJob::GoOn});
        }
        if (_begun >= attempts) break;
        Begin();
    }
    if (_best) _result = {_best->startedAt, _best->finishedAt, true, _best->result.dateTime};
    _createRequest = nullptr;
    OnCompleted();
}

void SyncTimeJob::Begin() {
    ++_begun;
    _deadline = Time::realNow() + attemptTimeout;
    _current = std::make_shared<Attempt>();
    _current->startedAt = DateTime::UtcNow();
    Jobs::AsyncJobUtils::Start(_createRequest(), [attempt = _current](IAsyncJob<RequestResult>& request) {
        attempt->finishedAt = DateTime::UtcNow();
        attempt->done = true;
        attempt->result = request.result();
    });
}

void SyncTimeJob::Weigh() {
    auto attempt = std::exchange(_current, nullptr);
    bool better = !_best || attempt->lengthMS() < _best->lengthMS();
    if (attempt->done && attempt->result.success && better) _best = std::move(attempt);
}

} // namespace Korvastel::Extended
