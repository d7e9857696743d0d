#include "framework/ui/binding_forms/views/ui_element_id.h"
#include "framework/core/text/string_utils.h"

namespace Korvastel::Extended::UI {

static std::vector<UIElementId*> elements; // in the order in which they were switched on

void UIElementId::OnSwitchOn() { elements.push_back(this); }
void UIElementId::OnSwitchOff() { std::erase(elements, this); }

UIElementId* UIElementId::FindWithId(std::string_view id) {
    auto at =
        std::find_if(elements.begin(), elements.end(), [&](auto* element) { return Utils::StringUtils::Equal(element->id, id, true); });
    return at == elements.end() ? nullptr : *at;
}

KORVASTEL_TYPE(UIElementId, "Korvastel.Extended") {
    type.Field("id", &UIElementId::id).NotEmpty();
    type.Property("id", &UIElementId::id);
}

} // namespace Korvastel::Extended::UI
