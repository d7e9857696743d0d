#include "framework/content/delegates/member_delegate.h"
#include "engine/app/log.h"
#include "engine/value/hash.h"

namespace Korvastel::Delegates {

const TypeInfo* MemberDelegateBase::GetTargetType() const {
    if (staticMember) return Types::Find(typeFullName);
    Object* object = target.get();
    return object ? Types::Of(*object) : nullptr;
}

const TypeInfo* MemberDelegateBase::FindType(const std::string& memberName, bool log) const {
    auto tell = [&](const std::string& text) {
        if (log) Log::Write(Log::Level::Error, text, target.get());
        return nullptr;
    };
    if (!staticMember && !target) return tell("No target");
    auto* type = GetTargetType();
    if (!type) return tell("Unknown type");
    if (memberName.empty()) return tell(Format("Empty member name in {0}", type->simpleName));
    return type;
}

void MemberDelegateBase::LogMissing(const std::string& memberName, const TypeInfo& type, bool log) const {
    if (log) Log::Write(Log::Level::Error, Format("Can't find member with name {0} in {1}", memberName, type.simpleName), target.get());
}

Object& MemberDelegateBase::BoundTarget() const {
    Object* object = target.last();
    if (!object) throw InvalidConversion("The target of a member reference is gone.");
    return *object;
}

HashPtr MemberDelegateBase::ExpandShortText(const std::string& text, const char* memberField) {
    auto members = std::make_shared<Json::Hash>();
    constexpr std::string_view isStatic = "static ";
    size_t point = text.rfind('.');
    if (point != std::string::npos && text.find_first_of("/:", point) != std::string::npos) point = std::string::npos; // of "./Title:Text"
    if (text.starts_with(isStatic)) {
        members->Set("staticMember", true);
        members->Set("typeFullName", text.substr(isStatic.size(), point == std::string::npos ? point : point - isStatic.size()));
    } else {
        members->Set("target", text.substr(0, point));
    }
    members->Set(memberField, point == std::string::npos ? std::string() : text.substr(point + 1));
    return members;
}

} // namespace Korvastel::Delegates
