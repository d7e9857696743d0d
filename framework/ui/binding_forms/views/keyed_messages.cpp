#include "framework/ui/binding_forms/views/keyed_messages.h"
#include "engine/scene/guard.h"
#include "engine/scene/scene_object.h"

namespace Korvastel::Extended::Buttons {

void UIEventSource::Send() {
    EngineCall open; // a listener may destroy another
    for (Ref<UIEventListener> listener : sceneObject().AllAbove<UIEventListener>())
        if (listener && listener->key == key) Guard(listener.get(), "Send", [&] { listener->Send(); });
}
void UIEventArgSource::Send() {
    EngineCall open;
    for (Ref<UIEventArgListener> listener : sceneObject().AllAbove<UIEventArgListener>())
        if (listener && listener->key == key) listener->SetValue(Delegates::PropertyDelegateUtils::Get<Value>(property));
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

namespace Korvastel::Extended::UI::Connection {

void UIRemoteMessage::Send(const std::vector<IRemoveMessageListener*>& listeners) const {
    EngineCall open; // a listener may destroy another
    for (Ref<IRemoveMessageListener> listener : listeners)
        if (listener && listener->key() == key) Guard(&listener->object(), "HandleMessage", [&] { listener->HandleMessage(); });
}
void UIRemoteMessage::SendToChildren() { Send(start().AllBelow<IRemoveMessageListener>()); }
void UIRemoteMessage::SendToParent() { Send(start().AllAbove<IRemoveMessageListener>()); }

void UIRemoteMessageListener::HandleArgs(const GUIFormArgs& args) {
    _argArray = args;
    MarkAsChanged();
}
void UIRemoteMessageListener::HandleMessage() {
    Delegates::MessageDelegateUtils::Invoke(callback);
    messageReceived();
}
bool UIRemoteMessageListener::GetValue(const std::string& key, Value& value) const {
    value = {};
    return _argArray && _argArray->GetValue(key, value);
}

KORVASTEL_TYPE(UIRemoteMessage, "Korvastel.Extended") {
    type.Field("key", &UIRemoteMessage::key).NotEmpty();
    type.Field("point", &UIRemoteMessage::point);
    type.Method("SendToChildren", &UIRemoteMessage::SendToChildren);
    type.Method("SendToParent", &UIRemoteMessage::SendToParent);
}
KORVASTEL_TYPE(UIRemoteMessageListener, "Korvastel.Extended") {
    type.Field("key", &UIRemoteMessageListener::messageKey).NotEmpty();
    type.Field("callback", &UIRemoteMessageListener::callback);
    type.Event("messageReceived", &UIRemoteMessageListener::messageReceived);
}

} // namespace Korvastel::Extended::UI::Connection
