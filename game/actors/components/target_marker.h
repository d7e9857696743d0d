#pragma once
#include "game/actors/actors/actor_hooks.h"

namespace Korvastel::KX::Battle {

// A marker where a character aims. The dead aim at nothing.
class CharacterTargetRenderComponent : public ActorComponent, public virtual IUpdatable, public virtual IDeathHandler {
public:
    void Initialize(const SceneObject& markerTemplate, std::function<bool()> hasTarget, std::function<Vector2()> getTargetPosition);
    void UpdateCurrentTarget(bool hasTarget) { _targetWidget->SetActive(hasTarget); }
    void Update() override;
    void Death() override { UpdateCurrentTarget(false); }
private:
    std::function<bool()> _hasTarget;
    std::function<Vector2()> _getTargetPosition;
    Ref<SceneObject> _targetWidget;
};

} // namespace Korvastel::KX::Battle
