#include "framework/core/maths/rect_transform_utils.h"
#include "framework/ui/binding_forms/references/form_reference.h"

namespace Korvastel::Forms::CanvasUI::Reference {

using Forms::Reference::IFormReferenceInitializer;

// Places the rectangle of the form, along one axis or both.
class FormReferenceAnchor : public Component, public virtual IFormReferenceInitializer {
public:
    enum class Mode { None = 0, Horizontal = 1, Vertical = 2, Both = 3 };
    Mode mode = Mode::Both;
    Vector2 anchorMin{0, 0}, anchorMax{1, 1}, pivot{0.5f, 0.5f}, anchoredPosition, sizeDelta;

    void InitForm(SceneObject& form) override {
        auto* rect = Cast<RectTransform>(form.transform());
        if (!rect) return;
        Change(*rect, &RectTransform::anchorMin, &RectTransform::setAnchorMin, anchorMin);
        Change(*rect, &RectTransform::anchorMax, &RectTransform::setAnchorMax, anchorMax);
        Change(*rect, &RectTransform::anchoredPosition, &RectTransform::setAnchoredPosition, anchoredPosition);
        Change(*rect, &RectTransform::sizeDelta, &RectTransform::setSizeDelta, sizeDelta);
        Change(*rect, &RectTransform::pivot, &RectTransform::setPivot, pivot);
    }
private:
    void Change(RectTransform& rect, Vector2 (RectTransform::*get)() const, void (RectTransform::*set)(Vector2), Vector2 own) const {
        Vector2 value = (rect.*get)();
        for (int axis : {0, 1})
            if (static_cast<int>(mode) & 1 << axis) value[axis] = own[axis];
        (rect.*set)(value);
    }
};
KORVASTEL_ENUM(FormReferenceAnchor::Mode, {"None", FormReferenceAnchor::Mode::None}, {"Horizontal", FormReferenceAnchor::Mode::Horizontal},
               {"Vertical", FormReferenceAnchor::Mode::Vertical}, {"Both", FormReferenceAnchor::Mode::Both});
KORVASTEL_TYPE(FormReferenceAnchor, "Korvastel.Forms") {
    type.Field("mode", &FormReferenceAnchor::mode);
    type.Field("anchorMin", &FormReferenceAnchor::anchorMin);
    type.Field("anchorMax", &FormReferenceAnchor::anchorMax);
    type.Field("pivot", &FormReferenceAnchor::pivot);
    type.Field("anchoredPosition", &FormReferenceAnchor::anchoredPosition);
    type.Field("sizeDelta", &FormReferenceAnchor::sizeDelta);
}

// Stretches the form over the reference's own rectangle.
class FormReferenceStretch : public Component, public virtual IFormReferenceInitializer {
public:
    bool x = true, y = true;
    void InitForm(SceneObject& form) override {
        if (auto* rect = Cast<RectTransform>(form.transform())) Utils::RectTransformUtils::Stretch(*rect, x, y);
    }
};
KORVASTEL_TYPE(FormReferenceStretch, "Korvastel.Forms") {
    type.Field("x", &FormReferenceStretch::x);
    type.Field("y", &FormReferenceStretch::y);
}

} // namespace Korvastel::Forms::CanvasUI::Reference
