#include "framework/ui/binding_forms/views/keyed_messages.h"
#include "engine/scene/scene_object.h"

namespace Korvastel::Extended::Buttons {

// Those on the object and on its ancestors, while they are active.
template<class L> static std::vector<Ref<L>> ListenersAbove(SceneObject& from, const std::string& key) {
    std::vector<L*> found;
    for (auto* object = &from; object; object = object->parent())
        if (object->isActive()) object->GetAll(found);
    std::vector<Ref<L>> listeners;
    for (auto* listener : found)
        if (listener->key == key) listeners.emplace_back(listener);
    return listeners;
}

void UIEventSource::Send() {
    for (auto& listener : ListenersAbove<UIEventListener>(sceneObject(), key))
        if (listener) listener->Send();
}
void UIEventArgSource::Send() {
    for (auto& listener : ListenersAbove<UIEventArgListener>(sceneObject(), key))
        if (listener) listener->SetValue(Delegates::PropertyDelegateUtils::Get<Value>(property));
}
void UIEventArgListener::Set(const Value& value, bool hasValue) {
    _value = value;
    _hasValue = hasValue;
    OnDataChanged();
}

KORVASTEL_TYPE(UIEventSource, "Korvastel.Extended") {
    type.Field("key", &UIEventSource::key);
    type.Method("Send", &UIEventSource::Send);
}
KORVASTEL_TYPE(UIEventListener, "Korvastel.Extended") {
    type.Field("key", &UIEventListener::key);
    type.Field("callback", &UIEventListener::callback);
    type.Method("Send", &UIEventListener::Send);
}
KORVASTEL_TYPE(UIEventArgSource, "Korvastel.Extended") {
    type.Field("key", &UIEventArgSource::key);
    type.Field("property", &UIEventArgSource::property);
    type.Method("Send", &UIEventArgSource::Send);
}
KORVASTEL_TYPE(UIEventArgListener, "Korvastel.Extended") {
    type.Field("key", &UIEventArgListener::key);
    type.Property("value", &UIEventArgListener::value);
    type.Property("hasValue", &UIEventArgListener::hasValue);
    type.Method("SetValue", &UIEventArgListener::SetValue);
    type.Method("Clear", &UIEventArgListener::Clear);
}

} // namespace Korvastel::Extended::Buttons
