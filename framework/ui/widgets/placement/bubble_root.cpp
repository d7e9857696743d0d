#include "engine/ui/canvas.h"
#include "framework/core/maths/math_utils.h"
#include "framework/ui/widgets/layouts/layout_direction.h"

namespace Korvastel::CanvasUI {

// Keeps floating rectangles, such as speech bubbles, on the screen. One that fits stands at its anchor.
class BubbleRoot : public UIComponent {
public:
    UILayoutDirection::Mode direction = UILayoutDirection::Mode::None; // along which they are moved
    Vector2 screenDeltaSize; // that stays free at the edges, half of it at each
    UILayoutDirection::Mode contentDirection = UILayoutDirection::Mode::None; // along which all count as one
    std::vector<Ref<RectTransform>> items;

    void OnLateFrame() override {
        if (!_screenTransform) FindScreenRoot();
        if (_screenTransform && direction != UILayoutDirection::Mode::None) UpdateLayout();
    }
    // Each may bring it below another canvas.
    void OnSwitchOn() override { _screenTransform = nullptr; }
    void OnCanvasHierarchyChanged() override { _screenTransform = nullptr; }
    void OnParentChanged() override { _screenTransform = nullptr; }

    void UpdateLayout() {
        Rect content = CalculateContentRect(), screen = _screenTransform->rect();
        screen = {screen.position() + screenDeltaSize / 2, screen.size() - screenDeltaSize};
        for (auto& item : items)
            if (item) UpdateItem(*item, content, screen);
    }
private:
    void FindScreenRoot() {
        auto* canvas = sceneObject().GetAbove<Canvas>(Search::All);
        _screenTransform = canvas ? &canvas->rootCanvas().rectTransform() : nullptr;
    }
    // Where it would stand without a shift of its own, in the screen's space.
    Rect CalculateItemRect(const RectTransform& item) const {
        Vector2 shift = Scale(item.anchoredPosition(), transform().localScale().xy());
        return {item.rect().position() + _screenTransform->ToLocal(item.position()).xy() - shift, item.size()};
    }
    Rect CalculateContentRect() const {
        std::optional<Rect> content;
        for (auto& item : items) {
            if (!item) continue;
            Rect rect = CalculateItemRect(*item);
            if (!content) content = rect;
            Vector2 low(std::min(content->x, rect.x), std::min(content->y, rect.y));
            content = Rect::FromCorners(low, {std::max(content->xMax(), rect.xMax()), std::max(content->yMax(), rect.yMax())});
        }
        return content.value_or(Rect());
    }
    void UpdateItem(RectTransform& item, const Rect& contentRect, const Rect& screenRect) const {
        Rect rect = CalculateItemRect(item);
        if (UILayoutDirection::IsHorizontal(contentDirection)) std::tie(rect.x, rect.width) = std::pair(contentRect.x, contentRect.width);
        if (UILayoutDirection::IsVertical(contentDirection)) std::tie(rect.y, rect.height) = std::pair(contentRect.y, contentRect.height);
        rect = ScaleRect(rect);
        Vector2 position = item.anchoredPosition(), unit = Utils::Vector2Utils::InverseValues(transform().localScale().xy());
        if (UILayoutDirection::IsHorizontal(direction)) {
            float right = screenRect.xMax() - rect.xMax(), left = rect.x - screenRect.x;
            position.x = unit.x * (right < 0 ? right : std::max(-left, 0.0f));
        }
        if (UILayoutDirection::IsVertical(direction)) {
            float bottom = rect.y - screenRect.y, top = screenRect.yMax() - rect.yMax();
            position.y = unit.y * (bottom < 0 ? -bottom : std::min(top, 0.0f));
        }
        item.setAnchoredPosition(position);
    }
    // A root that is scaled lets its items grow to both sides and upwards.
    Rect ScaleRect(const Rect& rect) const {
        Vector3 scale = transform().localScale();
        float wider = rect.width * (scale.x - 1), higher = rect.height * (scale.y - 1);
        return {rect.x - wider / 2, rect.y, rect.width + wider, rect.height + higher};
    }
    Ref<RectTransform> _screenTransform;
};
KORVASTEL_TYPE(BubbleRoot, "Korvastel.CanvasUI") {
    type.Field("direction", &BubbleRoot::direction);
    type.Field("screenDeltaSize", &BubbleRoot::screenDeltaSize);
    type.Field("contentDirection", &BubbleRoot::contentDirection);
    type.Field("items", &BubbleRoot::items);
}

} // namespace Korvastel::CanvasUI
