#include "game/actors/components/job_queue.h"
#include "game/basics/events/delay_jobs.h"

namespace Korvastel::KX::Battle {

void ActorJobQueueComponent::Update() {
    while (!_queue.empty()) {
        auto job = _queue.front();
        if (CarryOn(*job)) return;
        if (!_queue.empty() && _queue.front() == job) _queue.pop_front(); // a job may clear the queue
    }
}

} // namespace Korvastel::KX::Battle
