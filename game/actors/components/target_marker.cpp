#include "game/actors/components/target_marker.h"

namespace Korvastel::KX::Battle {

void CharacterTargetRenderComponent::Initialize(const SceneObject& markerTemplate, std::function<bool()> hasTarget,
                                                std::function<Vector2()> getTargetPosition) {
    _hasTarget = std::move(hasTarget);
    _getTargetPosition = std::move(getTargetPosition);
    _targetWidget = &SceneObject::Copy(markerTemplate, &actor()->sceneObject());
    UpdateCurrentTarget(false);
}

void CharacterTargetRenderComponent::Update() {
    bool hasTarget = _hasTarget();
    UpdateCurrentTarget(hasTarget);
    if (!hasTarget) return;
    _targetWidget->transform().setPosition(_getTargetPosition());
    _targetWidget->transform().setRotation({});
}

} // namespace Korvastel::KX::Battle
