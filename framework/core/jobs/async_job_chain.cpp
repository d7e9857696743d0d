#include "framework/core/jobs/async_job_chain.h"

namespace Korvastel::Extended {

bool AsyncJobChain::StartJob() {
    _queue.stepResultHandler = {this, &AsyncJobChain::HandleResult};
    return _queue.Start({this, &AsyncJobChain::OnCompleted});
}

void AsyncJobChain::HandleResult(const Queue::Step& step, Callback<> next) {
    if (step.job->result()) return next();
    _failed = true;
    OnCompleted();
}

} // namespace Korvastel::Extended
