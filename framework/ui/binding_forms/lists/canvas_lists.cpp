#include "framework/ui/binding_forms/lists/canvas_lists.h"
#include "framework/core/maths/rect_transform_utils.h"
#include "framework/core/scene/transform_utils.h"

namespace Korvastel::Forms::CanvasUI::Lists {

void GUIListUILayoutGroup::UpdateElementsPosition(const std::vector<SceneObject*>& forms) {
    for (auto* form : forms) form->setSiblingIndex(-1);
}

void GUIListUISlots::UpdateElementsPosition(const std::vector<SceneObject*>& forms) {
    for (size_t i = 0; i < forms.size(); ++i) {
        SceneObject* slot = i < slots.size() ? slots[i].get() : nullptr;
        if (slot) Utils::TransformUtils::ResetPRS(*forms[i], slot);
        else Log::Write(Log::Level::Error, Format("Not enough slots to show all items: {0}", forms[i]->name), this);
        auto* rect = Cast<RectTransform>(forms[i]->transform());
        if (slot && stretch && rect) Utils::RectTransformUtils::Stretch(*rect, true, true);
        forms[i]->SetActive(slot);
    }
}

KORVASTEL_TYPE(GUIListUILayoutGroup, "Korvastel.Forms") {}
KORVASTEL_TYPE(GUIListUISlots, "Korvastel.Forms") {
    type.Field("slots", &GUIListUISlots::slots).NotEmpty();
    type.Field("stretch", &GUIListUISlots::stretch);
}

} // namespace Korvastel::Forms::CanvasUI::Lists
