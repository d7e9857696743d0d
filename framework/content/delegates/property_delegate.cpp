#include "framework/content/delegates/property_delegate.h"

namespace Korvastel::Delegates {

PropertyDelegate PropertyDelegate::Create(Object& target, std::string property) {
    PropertyDelegate path;
    path.target = &target;
    path.propertyName = std::move(property);
    return path;
}
PropertyDelegate PropertyDelegate::Create(const TypeInfo& type, std::string property) {
    PropertyDelegate path;
    path.staticMember = true;
    path.typeFullName = type.storedName();
    path.propertyName = std::move(property);
    return path;
}

bool PropertyDelegate::Bind(const std::type_info& kind, bool log) {
    Clear();
    auto* type = FindType(propertyName, log);
    if (!type) return false;
    auto* property = type->FindProperty(propertyName);
    if (!property) {
        LogMissing(propertyName, *type, log);
        return false;
    }
    if (property->isStatic != staticMember)
        throw InvalidConversion(propertyName + " of " + type->name +
                                (staticMember ? " needs a target." : " is static and takes no target."));
    _property = property;
    _kind = &kind;
    _isDirect = *property->type == kind;
    return true;
}

void PropertyDelegate::ThrowUnbound(const std::type_info& kind) const {
    if (!_property) throw InvalidConversion("The path to \"" + propertyName + "\" is not bound.");
    throw InvalidConversion("The path to \"" + propertyName + "\" is bound as " + Types::NameOf(*_kind) + ", not as " +
                            Types::NameOf(kind) + ".");
}
void PropertyDelegate::ThrowReadOnly() const { throw InvalidConversion("The property \"" + propertyName + "\" can't be written."); }

std::vector<Value> PropertyDelegateUtils::GetAll(std::vector<PropertyDelegate>& properties) {
    std::vector<Value> values;
    values.reserve(properties.size());
    for (auto& property : properties) values.push_back(Get<Value>(property));
    return values;
}

KORVASTEL_TYPE(PropertyDelegate, "Korvastel.Delegates") {
    type.Field("_staticMember", &PropertyDelegate::staticMember);
    type.Field("_typeFullName", &PropertyDelegate::typeFullName);
    type.Field("_target", &PropertyDelegate::target);
    type.Field("_propertyName", &PropertyDelegate::propertyName);
}

} // namespace Korvastel::Delegates
