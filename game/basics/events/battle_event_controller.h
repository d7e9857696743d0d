#pragma once
#include "framework/content/components/base_app_component.h"
#include "framework/core/jobs/async_job.h"
#include "game/basics/events/battle_event.h"
#include <deque>

namespace Korvastel::KX::Battle {

// The pump of a battle: each frame all events that wait, and those that they bring, then the jobs that take their time.
class BattleEventController : public BaseAppComponent {
public:
    ~BattleEventController() override {
        for (auto& job : _jobs) job->Abandon();
    }
    void AddEvent(std::shared_ptr<IBattleEvent> battleEvent) { _events.push_back(std::move(battleEvent)); }
    // Jobs that are IUpdatable are updated until they are done.
    void AddJob(std::shared_ptr<Jobs::IAsyncJob> battleJob) { _jobs.push_back(std::move(battleJob)); }
    // For whoever has no controller at hand. Without one nothing happens.
    static void Queue(std::shared_ptr<IBattleEvent> battleEvent);
    void OnFrame() override;
private:
    std::deque<std::shared_ptr<IBattleEvent>> _events;
    std::vector<std::shared_ptr<Jobs::IAsyncJob>> _jobs;
};

} // namespace Korvastel::KX::Battle
