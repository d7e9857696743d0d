#include "framework/ui/binding_forms/scroll/threshold_scroll.h"

namespace Korvastel::CanvasUI::Scroll {

template<class H> void ThresholdScroll::SendToOwn(void (H::*handler)(const PointerEvent&), const PointerEvent& event) const {
    if (_scrollView) SendPointerEvent(_scrollView->sceneObject(), handler, event);
}
template<class H> void ThresholdScroll::SendToParents(void (H::*handler)(const PointerEvent&), const PointerEvent& event) const {
    auto* parent = _scrollView ? FindPointerHandler<H>(_scrollView->sceneObject().parent()) : nullptr;
    if (parent) SendPointerEvent(*parent, handler, event);
}

void ThresholdScroll::OnDragPress(const PointerEvent& event) { SendToOwn(&IDragPressHandler::OnDragPress, event); }
void ThresholdScroll::OnBeginDrag(const PointerEvent& event) {
    _start = event.position;
    _dragStarted = _dragParentStarted = false;
}

void ThresholdScroll::OnDrag(const PointerEvent& event) {
    if (!_scrollView) return;
    if (!_dragStarted) {
        Vector2 way = event.position - _start, length(std::abs(way.x), std::abs(way.y));
        bool horizontal = length.x >= _treshold.x, vertical = length.y >= _treshold.y;
        if (!horizontal && !vertical) return;
        if (horizontal && vertical) {
            horizontal = length.x >= length.y;
            vertical = !horizontal;
        }
        _dragStarted = true;
        _dragParentStarted = (horizontal && _scrollView->vertical) || (vertical && _scrollView->horizontal);
        if (_dragParentStarted) SendToParents(&IBeginDragHandler::OnBeginDrag, event);
        else SendToOwn(&IBeginDragHandler::OnBeginDrag, event);
    } else if (_dragParentStarted) {
        SendToParents(&IDragHandler::OnDrag, event);
    } else {
        SendToOwn(&IDragHandler::OnDrag, event);
    }
}

void ThresholdScroll::OnEndDrag(const PointerEvent& event) {
    SendToOwn(&IEndDragHandler::OnEndDrag, event);
    SendToParents(&IEndDragHandler::OnEndDrag, event);
    _dragStarted = _dragParentStarted = false;
}

KORVASTEL_TYPE(ThresholdScroll, "Korvastel.CanvasUI") {
    type.Field("treshold", &ThresholdScroll::_treshold);
    type.Field("scrollView", &ThresholdScroll::_scrollView).NotNull();
}

} // namespace Korvastel::CanvasUI::Scroll
