#include "framework/ui/binding_forms/values/condition.h"

namespace Korvastel::Binding {

bool AreCorrect(std::vector<ConditionElement>& elements, bool all) {
    for (auto& element : elements)
        if (element.isCorrect() != all) return !all;
    return all;
}

KORVASTEL_ENUM(ConditionDelegate::ConditionMode, {"And", ConditionDelegate::ConditionMode::And},
               {"Or", ConditionDelegate::ConditionMode::Or});
KORVASTEL_TYPE(ConditionElement, "Korvastel.Binding") {
    type.Field("inverse", &ConditionElement::inverse);
    type.Field("property", &ConditionElement::property).NotNull();
}
KORVASTEL_TYPE(ConditionDelegate, "Korvastel.Binding") {
    type.Field("inverse", &ConditionDelegate::inverse);
    type.Field("conditionMode", &ConditionDelegate::conditionMode);
    type.Field("conditions", &ConditionDelegate::conditions);
}

} // namespace Korvastel::Binding
