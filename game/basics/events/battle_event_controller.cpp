#include "game/basics/events/battle_event_controller.h"
#include "game/basics/tools/dispatch.h"
#include "game/basics/tools/updatable.h"

namespace Korvastel::KX::Battle {

void BattleEventController::Queue(std::shared_ptr<IBattleEvent> battleEvent) {
    if (auto* controller = AppComponentRegistry::Get<BattleEventController>()) controller->AddEvent(std::move(battleEvent));
}

void BattleEventController::OnFrame() {
    while (!_events.empty()) {
        auto event = std::move(_events.front());
        _events.pop_front();
        Guard(&event->object(), "Start", [&] { event->Start(); });
    }
    WalkLive(_jobs, "Update", [](Jobs::IAsyncJob& job) {
        if (!job.started()) job.Start();
        auto* updatable = job.done() ? nullptr : Cast<IUpdatable>(&job);
        if (updatable) updatable->Update();
    });
    std::erase_if(_jobs, [](auto& job) { return job->done(); });
}

KORVASTEL_TYPE(BattleEventController, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
