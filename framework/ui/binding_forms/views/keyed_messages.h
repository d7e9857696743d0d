#pragma once
#include "framework/content/delegates/message_delegate.h"
#include "framework/content/delegates/property_delegate.h"
#include "framework/ui/binding_forms/binding/data_source.h"

namespace Korvastel::Extended::Buttons {

using Delegates::MessageDelegate;
using Delegates::PropertyDelegate;

// Sends messages up the hierarchy: every listener of the same key hears, the nearest first.
class UIEventSource : public Component {
public:
    std::string key;
    void Send();
};
class UIEventListener : public Component {
public:
    std::string key;
    std::vector<MessageDelegate> callback;
    void Send() { Delegates::MessageDelegateUtils::Invoke(callback); }
};

// The same with a value, which the listener shows.
class UIEventArgSource : public Component {
public:
    std::string key;
    PropertyDelegate property;
    void Send();
};
class UIEventArgListener : public Binding::DataSource {
public:
    std::string key;
    Value value() const { return _value; }
    bool hasValue() const { return _hasValue; }
    bool sourceEnabled() const override { return _hasValue; }
    void SetValue(const Value& value) { Set(value, true); }
    void Clear() { Set({}, false); }
private:
    void Set(const Value& value, bool hasValue);
    Value _value;
    bool _hasValue = false;
};

} // namespace Korvastel::Extended::Buttons
