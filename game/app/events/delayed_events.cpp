#include "game/app/events/delayed_events.h"
#include "framework/content/components/app_component_registry.h"

namespace Korvastel::KX::App {

using AppComponents::AppComponentRegistry;

void SimpleDelayedEvent::AddEvent(const ISyncTimer& timer, DateTime eventAt, Callback<> callback) {
    auto* controller = AppComponentRegistry::Find<IDelayedEventController>();
    if (!controller) return;
    ++_eventCount;
    controller->AddEvent(Make<DateTimeDelayedEvent>(timer, eventAt, Callback<>([this, callback = std::move(callback)] { // Clear takes it out
        --_eventCount;
        callback();
    })), this);
}

void SimpleDelayedEvent::Clear() {
    if (!hasEvents()) return;
    _eventCount = 0;
    if (auto* controller = AppComponentRegistry::Get<IDelayedEventController>()) controller->RemoveEvents(this);
}

} // namespace Korvastel::KX::App
