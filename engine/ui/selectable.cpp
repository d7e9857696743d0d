#include "engine/ui/selectable.h"
#include "engine/app/process_state.h"
#include "engine/device/screen.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas_group.h"

namespace Korvastel {

void Selectable::OnCreate() {
    UIComponent::OnCreate();
    if (!_targetGraphic.isAssigned()) _targetGraphic = sceneObject().Get<Graphic>();
}
void Selectable::OnSwitchOff() {
    _hovered = _pressed = false;
    UpdateState();
}

bool Selectable::IsInteractable() const { return _interactable && CanvasGroup::IsInteractable(sceneObject()); }
void Selectable::setInteractable(bool interactable) { Change(_interactable, interactable); }
void Selectable::setTargetGraphic(Graphic* graphic) {
    if (_targetGraphic && _targetGraphic != graphic) _targetGraphic->tint = Color::White();
    _targetGraphic = graphic;
    UpdateState();
}
void Selectable::UpdateState() {
    if (!_targetGraphic) return;
    bool usable = IsInteractable();
    _targetGraphic->tint = !usable ? _disabledColor : _pressed ? _pressedColor : _hovered ? _highlightedColor : _normalColor;
}

Event<Button&>& Button::anyClicked() {
    static Event<Button&> event;
    return event;
}
static const ProcessReset resetSelectable([] { Button::anyClicked().Clear(); });

void Button::Click() {
    if (!isOn() || !IsInteractable()) return;
    anyClicked()(*this);
    clicked();
}

void Button::OnSwitchOff() {
    Selectable::OnSwitchOff();
    _clickedWhileHeld = false;
}

void Button::OnPointerDown(const PointerEvent& event) {
    Selectable::OnPointerDown(event);
    StopAllRoutines();
    _clickedWhileHeld = false;
    if (repeats) StartRoutine(ClickWhileHeld());
}

Routine Button::ClickWhileHeld() {
    double clickedAt = Time::unscaledNow();
    float pause = 0.5f; // seconds
    // Like other clicks, these come before the frame's work: what they change is complete when it is drawn.
    for (bool mayClick = true; _pressed; co_await EndOfFrame()) {
        mayClick = mayClick && repeats && _hovered;
        if (!mayClick || Time::unscaledNow() < clickedAt + pause) continue;
        clickedAt = Time::unscaledNow();
        pause = std::max(pause * 0.8f, 0.08f);
        _clickedWhileHeld = true;
        Click();
    }
    _clickedWhileHeld = false; // the click of the release came before this
}

void Button::OnPointerClick(const PointerEvent& event) {
    if (_clickedWhileHeld) return; // this press has had its clicks
    float way = (event.position - event.pressPosition).magnitude(), side = std::min(Screen::size().x, Screen::size().y);
    if (_mostMove <= 0 || way <= _mostMove * side) Click();
}

KORVASTEL_TYPE(Selectable, "Korvastel.Engine") {
    type.Field("interactable", &Selectable::_interactable);
    type.Field("targetGraphic", &Selectable::_targetGraphic);
    type.Field("normalColor", &Selectable::_normalColor);
    type.Field("highlightedColor", &Selectable::_highlightedColor);
    type.Field("pressedColor", &Selectable::_pressedColor);
    type.Field("disabledColor", &Selectable::_disabledColor);
    type.Property("interactable", &Selectable::interactable, &Selectable::setInteractable);
}
KORVASTEL_TYPE(Button, "Korvastel.Engine") {
    type.Field("mostMove", &Button::_mostMove);
    type.Property("repeats", &Button::repeats);
    type.Event("clicked", &Button::clicked);
    type.Method("Click", &Button::Click);
}

} // namespace Korvastel
