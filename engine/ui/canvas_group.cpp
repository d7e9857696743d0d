#include "engine/ui/canvas_group.h"
#include "engine/ui/selectable.h"

namespace Korvastel {

template<class F> static void ForEachGroup(const SceneObject& object, F&& call) {
    for (auto* at = &object; at; at = at->parent())
        if (auto* group = at->Get<CanvasGroup>(); group && group->isOn()) call(*group);
}
float CanvasGroup::AlphaOf(const SceneObject& object) {
    float alpha = 1;
    ForEachGroup(object, [&](CanvasGroup& group) { alpha *= group.alpha(); });
    return alpha;
}
bool CanvasGroup::IsInteractable(const SceneObject& object) {
    bool interactable = true;
    ForEachGroup(object, [&](CanvasGroup& group) { interactable &= group.interactable(); });
    return interactable;
}

void CanvasGroup::setInteractable(bool interactable) {
    if (std::exchange(_interactable, interactable) != interactable) UpdateBelow();
}
void CanvasGroup::UpdateBelow() const {
    for (auto* selectable : sceneObject().AllBelow<Selectable>()) selectable->UpdateState();
}

KORVASTEL_TYPE(CanvasGroup, "Korvastel.Engine") {
    type.Field("alpha", &CanvasGroup::_alpha);
    type.Field("interactable", &CanvasGroup::_interactable);
    type.Field("blocksRaycasts", &CanvasGroup::_blocksRaycasts);
    type.Property("alpha", &CanvasGroup::alpha, &CanvasGroup::setAlpha);
    type.Property("interactable", &CanvasGroup::interactable, &CanvasGroup::setInteractable);
    type.Property("blocksRaycasts", &CanvasGroup::blocksRaycasts, &CanvasGroup::setBlocksRaycasts);
}

} // namespace Korvastel
