#include "framework/content/delegates/event_delegate.h"
#include "engine/app/log.h"

namespace Korvastel::Delegates {

// The class or interface whose entry names the event.
static const TypeInfo& DeclaringType(const TypeInfo& type, const EventInfo& event) {
    for (auto* parent : type.parents)
        if (parent->FindEvent(event.name) == &event) return DeclaringType(*parent, event);
    return type;
}

bool EventDelegate::Initialize(bool log) {
    Clear();
    auto* type = FindType(eventName, log);
    if (!type) return false;
    auto* event = type->FindEvent(eventName);
    if (!event || event->isStatic != staticMember) {
        LogMissing(eventName, *type, log);
        return false;
    }
    if (event->parameters.size() > 1) {
        if (log)
            Log::Write(Log::Level::Error,
                       Format("Event {0} in {1} has too many arguments ({2})", eventName, DeclaringType(*type, *event).simpleName,
                              event->parameters.size()),
                       target.get());
        return false;
    }
    _event = event;
    return true;
}

void EventDelegate::AddReceiver(const Callback<>& receiver) const {
    if (_event) _event->add(_event->isStatic ? nullptr : &BoundTarget(), _event->event, receiver);
}
void EventDelegate::RemoveReceiver(const Callback<>& receiver) const {
    if (_event && (_event->isStatic || target.last())) _event->remove(target.last(), _event->event, receiver);
}

KORVASTEL_TYPE(EventDelegate, "Korvastel.Delegates") {
    type.Field("_staticMember", &EventDelegate::staticMember);
    type.Field("_typeFullName", &EventDelegate::typeFullName);
    type.Field("_target", &EventDelegate::target);
    type.Field("_eventName", &EventDelegate::eventName);
}

} // namespace Korvastel::Delegates
