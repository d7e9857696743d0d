#include "engine/ui/fitters.h"

namespace Korvastel {

void ContentSizeFitter::SetSize(int axis, Fit fit) {
    LayoutSize wanted = LayoutRebuilder::SizeOf(rectTransform(), axis);
    if (fit != Fit::None && wanted.saysAnything()) rectTransform().SetSize(axis, fit == Fit::Min ? wanted.min : wanted.preferred);
}

void AspectRatioFitter::setRatio(float ratio) {
    if (std::exchange(_ratio, ratio) != ratio) Fit();
}
void AspectRatioFitter::Fit() {
    if (!isOn() || !(_ratio > 0) || std::exchange(_fitting, true)) return;
    auto& rect = rectTransform();
    if (_mode == Mode::HeightFollowsWidth) rect.SetSize(1, rect.size().x / _ratio);
    else if (_mode == Mode::WidthFollowsHeight) rect.SetSize(0, rect.size().y * _ratio);
    else if (auto* parent = rect.parentRect()) {
        rect.setAnchorMin({0, 0});
        rect.setAnchorMax({1, 1});
        rect.setAnchoredPosition({0, 0});
        bool byWidth = (parent->size().x < parent->size().y * _ratio) == (_mode == Mode::FitInParent);
        Vector2 size = byWidth ? Vector2(parent->size().x, parent->size().x / _ratio) : Vector2(parent->size().y * _ratio, parent->size().y);
        rect.setSizeDelta(size - parent->size());
    }
    _fitting = false;
}

KORVASTEL_ENUM(ContentSizeFitter::Fit, {"None", ContentSizeFitter::Fit::None}, {"Min", ContentSizeFitter::Fit::Min}, {"Preferred", ContentSizeFitter::Fit::Preferred});
KORVASTEL_TYPE(ContentSizeFitter, "Korvastel.Engine") {
    type.Field("width", &ContentSizeFitter::_width);
    type.Field("height", &ContentSizeFitter::_height);
}
KORVASTEL_ENUM(AspectRatioFitter::Mode, {"HeightFollowsWidth", AspectRatioFitter::Mode::HeightFollowsWidth}, {"WidthFollowsHeight", AspectRatioFitter::Mode::WidthFollowsHeight},
               {"FitInParent", AspectRatioFitter::Mode::FitInParent}, {"CoverParent", AspectRatioFitter::Mode::CoverParent});
KORVASTEL_TYPE(AspectRatioFitter, "Korvastel.Engine") {
    type.Field("mode", &AspectRatioFitter::_mode);
    type.Field("ratio", &AspectRatioFitter::_ratio);
    type.Property("ratio", &AspectRatioFitter::ratio, &AspectRatioFitter::setRatio);
}

} // namespace Korvastel
