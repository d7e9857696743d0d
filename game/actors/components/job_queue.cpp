#include "game/actors/components/job_queue.h"
#include "engine/scene/guard.h"

namespace Korvastel::KX::Battle {

void ActorJobQueueComponent::Update() {
    while (!_queue.empty()) {
        auto job = _queue.front();
        bool works = Guard(&job->object(), "Update", [&] {
            if (!job->started()) job->Start();
            if (auto* updatable = job->done() ? nullptr : Cast<IUpdatable>(job.get())) updatable->Update();
        });
        if (works && !job->done()) return; // one that fails is left out
        if (!_queue.empty() && _queue.front() == job) _queue.pop_front(); // a job may clear the queue
    }
}

} // namespace Korvastel::KX::Battle
