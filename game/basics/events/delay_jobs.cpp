#include "game/basics/events/delay_jobs.h"
#include "engine/scene/guard.h"
#include "framework/core/jobs/async_job_utils.h"

namespace Korvastel::KX::Battle {

bool CarryOn(Jobs::IAsyncJob& job) {
    bool works = Guard(&job.object(), "Update", [&] {
        if (!job.started()) job.Start();
        if (auto* updatable = job.done() ? nullptr : Cast<IUpdatable>(&job)) updatable->Update();
    });
    if (!works) job.Abandon();
    return works && !job.done();
}

bool DelayBattleJob::StartJob() {
    _duration.Restart(delay);
    CheckJob();
    return true;
}
void DelayBattleJob::CheckJob() {
    if (!done() && !_duration.isActive()) HandleElapsed();
}

void DelayedBattleJob::HandleElapsed() {
    if (!job->started()) Jobs::AsyncJobUtils::Start(job, {this, &DelayedBattleJob::OnCompleted});
}

} // namespace Korvastel::KX::Battle
