#include "engine/ui/layout_element.h"

namespace Korvastel {

void LayoutElement::Set(float& field, float value) {
    if (field == value) return;
    field = value;
    LayoutRebuilder::MarkForRebuild(rectTransform());
}
void LayoutElement::setIgnoreLayout(bool ignore) {
    if (std::exchange(_ignoreLayout, ignore) != ignore) MarkLayout();
}
void LayoutElement::MarkLayout() {
    LayoutRebuilder::MarkForRebuild(rectTransform());
    if (auto* above = rectTransform().parentRect()) LayoutRebuilder::ChildrenChanged(*above);
}

KORVASTEL_TYPE(LayoutSize, "Korvastel.Engine") {
    type.Field("min", &LayoutSize::min);
    type.Field("preferred", &LayoutSize::preferred);
    type.Field("flexible", &LayoutSize::flexible);
}
KORVASTEL_TYPE(LayoutElement, "Korvastel.Engine") {
    type.Field("width", &LayoutElement::_width);
    type.Field("height", &LayoutElement::_height);
    type.Field("ignoreLayout", &LayoutElement::_ignoreLayout);
    type.Property("minWidth", &LayoutElement::minWidth, &LayoutElement::setMinWidth);
    type.Property("minHeight", &LayoutElement::minHeight, &LayoutElement::setMinHeight);
    type.Property("preferredWidth", &LayoutElement::preferredWidth, &LayoutElement::setPreferredWidth);
    type.Property("preferredHeight", &LayoutElement::preferredHeight, &LayoutElement::setPreferredHeight);
    type.Property("flexibleWidth", &LayoutElement::flexibleWidth, &LayoutElement::setFlexibleWidth);
    type.Property("flexibleHeight", &LayoutElement::flexibleHeight, &LayoutElement::setFlexibleHeight);
    type.Property("ignoreLayout", &LayoutElement::ignoreLayout, &LayoutElement::setIgnoreLayout);
}

} // namespace Korvastel
