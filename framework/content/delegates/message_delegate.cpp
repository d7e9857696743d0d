#include "framework/content/delegates/message_delegate.h"

namespace Korvastel::Delegates {

bool MessageDelegate::Initialize(bool log, int argCount) {
    Clear();
    auto* type = FindType(methodName, log);
    if (!type) return false;
    auto* method = type->FindMethod(methodName, static_cast<size_t>(argCount));
    if (!method || (staticMember && !method->isStatic)) {
        LogMissing(methodName, *type, log);
        return false;
    }
    _method = method;
    return true;
}

Value MessageDelegate::InvokeWithArgs(std::span<const Value> arguments) const {
    if (!_method) return {};
    return _method->Call(_method->isStatic ? nullptr : &BoundTarget(), arguments);
}

void MessageDelegateUtils::InvokeWithArgs(std::vector<MessageDelegate>& messages, std::span<const Value> arguments) {
    for (size_t i = 0; i < messages.size(); ++i) { // by index: a message may change the list
        if (!messages[i].isInitialized()) messages[i].Initialize(true, static_cast<int>(arguments.size()));
        messages[i].InvokeWithArgs(arguments);
    }
}

KORVASTEL_TYPE(MessageDelegate, "Korvastel.Delegates") {
    type.Field("_staticMember", &MessageDelegate::staticMember);
    type.Field("_typeFullName", &MessageDelegate::typeFullName);
    type.Field("_target", &MessageDelegate::target);
    type.Field("_methodName", &MessageDelegate::methodName);
    type.Field("_argsCount", &MessageDelegate::argsCount);
}

} // namespace Korvastel::Delegates
