#include "framework/ui/binding_forms/scroll/scroll_spring.h"
#include "engine/time/clock.h"

namespace Korvastel::CanvasUI::Scroll {

void ScrollSpring::SetScroll(ScrollView& scrollView, Vector2 target, float speed) {
    auto& spring = scrollView.sceneObject().GetOrAdd<ScrollSpring>();
    spring._target = target;
    spring._speed = speed;
    spring.setEnabled(speed > 0);
    if (speed <= 0) ScrollUtils::SetPosition(scrollView, target);
}

void ScrollSpring::OnSwitchOn() {
    _scrollView = sceneObject().Get<ScrollView>();
    if (!_scrollView) setEnabled(false);
}

void ScrollSpring::OnFrame() {
    if (!_scrollView) return setEnabled(false);
    Vector2 position = _scrollView->normalizedPosition();
    position += (_target - position) * ScrollUtils::SpringLerp(_speed, Time::unscaledDelta());
    if (ScrollUtils::IsNear(*_scrollView, position, _target)) setEnabled(false);
    else ScrollUtils::SetPosition(*_scrollView, position);
}

static void Scroll(const Component& component, const Ref<ScrollView>& set, Vector2 position, float speed) {
    auto* scrollView = set ? set.get() : component.sceneObject().Get<ScrollView>();
    if (scrollView) ScrollSpring::SetScroll(*scrollView, position, speed);
}
void ScrollReset::SetPosition(Vector2 position) { Scroll(*this, _scrollView, position, 0); }
void ScrollResetToPosition::SetPosition(float speed) { Scroll(*this, _scrollView, _normalizedPosition, speed); }

KORVASTEL_TYPE(ScrollSpring, "Korvastel.CanvasUI") {}
KORVASTEL_TYPE(ScrollReset, "Korvastel.CanvasUI") {
    type.Field("scrollView", &ScrollReset::_scrollView);
    type.Method("ToStart", &ScrollReset::ToStart);
    type.Method("ToCenter", &ScrollReset::ToCenter);
    type.Method("ToEnd", &ScrollReset::ToEnd);
}
KORVASTEL_TYPE(ScrollResetToPosition, "Korvastel.CanvasUI") {
    type.Field("scrollView", &ScrollResetToPosition::_scrollView);
    type.Field("normalizedPosition", &ScrollResetToPosition::_normalizedPosition);
    type.Method("ResetPosition", &ScrollResetToPosition::ResetPosition);
    type.Method("ResetPositionImmediate", &ScrollResetToPosition::ResetPositionImmediate);
}

} // namespace Korvastel::CanvasUI::Scroll
