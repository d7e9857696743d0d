#include "framework/core/time/delayed_event_controller.h"
#include "engine/scene/guard.h"

namespace Korvastel::Extended::DelayedEvents {

int32_t DelayedEventController::AddEvent(std::shared_ptr<IDelayedEvent> delayedEvent, Interface* owner) {
    if (!delayedEvent) throw std::invalid_argument("deferredEvent is missing.");
    _eventList.push_back({++_idCounter, owner ? &owner->object() : nullptr, std::move(delayedEvent)});
    setEnabled(true);
    return _idCounter;
}

template<class F> bool DelayedEventController::Remove(F&& which) {
    bool removed = std::erase_if(_eventList, which) > 0;
    setEnabled(!_eventList.empty());
    return removed;
}
bool DelayedEventController::RemoveEvent(int32_t id) {
    return Remove([&](const InternalEvent& event) { return event.id == id; });
}
bool DelayedEventController::RemoveEvents(Interface* owner) {
    Object* wanted = owner ? &owner->object() : nullptr;
    return Remove([&](const InternalEvent& event) { return event.owner.last() == wanted && event.owner.isAssigned() == (wanted != nullptr); });
}

void DelayedEventController::OnFrame() {
    std::vector<std::shared_ptr<IDelayedEvent>> ready;
    for (size_t i = 0; i < _eventList.size();) {
        bool isReady = false;
        Guard(this, "isReady", [&] { isReady = _eventList[i].delayedEvent->isReady(); });
        if (isReady) {
            ready.push_back(std::move(_eventList[i].delayedEvent));
            _eventList.erase(_eventList.begin() + static_cast<std::ptrdiff_t>(i));
        } else {
            ++i;
        }
    }
    for (auto& event : ready) Guard(this, "InvokeEvent", [&] { event->InvokeEvent(); });
    setEnabled(!_eventList.empty());
}

KORVASTEL_TYPE(DelayedEventController, "Korvastel.Utils") {}

} // namespace Korvastel::Extended::DelayedEvents
