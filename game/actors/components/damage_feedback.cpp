#include "game/actors/components/damage_feedback.h"
#include "engine/animation/animator.h"
#include "engine/graphics/mesh_renderer.h"

namespace Korvastel::KX::Battle {

void CharacterDamageAnimationComponent::Initialize() {
    if (root) _defaultScale = root->localScale();
}
void CharacterDamageAnimationComponent::HandleDamage(IncomingDamageData& damage) {
    if (!damage.dodge) _effectDuration.Restart(duration);
}
void CharacterDamageAnimationComponent::Update() {
    if (!root || (!_effectDuration.isActive() && !_wasActive)) return;
    _wasActive = _effectDuration.isActive();
    root->setLocalScale(_wasActive ? _defaultScale * LerpUnclamped(1, scale, scaleCurve.Evaluate(_effectDuration.progress()))
                                   : _defaultScale);
}

void CharacterDamageMaterialEffectComponent::RefreshRenderers() {
    Clear();
    if (!material) return;
    auto* animator = actor()->sceneObject().GetBelow<Animator>();
    auto& root = animator ? animator->sceneObject() : actor()->sceneObject();
    for (auto* renderer : root.AllBelow<MeshRenderer>()) _renderers.push_back({renderer, material->Copy()});
    UseActive(_wasActive);
}
void CharacterDamageMaterialEffectComponent::Clear() {
    UseActive(false);
    _renderers.clear();
}
void CharacterDamageMaterialEffectComponent::UseActive(bool active) {
    for (auto& [renderer, flash] : _renderers) {
        if (!renderer) continue;
        auto materials = renderer->materials();
        std::erase(materials, flash);
        if (active) materials.push_back(flash);
        renderer->setMaterials(std::move(materials));
    }
}
void CharacterDamageMaterialEffectComponent::SetActive(bool active) {
    _wasActive = active;
    UseActive(active);
}

void CharacterDamageMaterialEffectComponent::Stay() {
    SetActive(true);
    for (auto& data : _renderers) data.material->SetColor(colorKey, color);
}

void CharacterDamageMaterialEffectComponent::HandleDamage(IncomingDamageData& damage) {
    if (!damage.ignore()) _effectDuration.Restart(duraion);
}
void CharacterDamageMaterialEffectComponent::Update() {
    bool active = _effectDuration.isActive();
    if (active != _wasActive) SetActive(active);
    if (!active) return;
    Color shown = color;
    shown.a = Lerp(0, color.a, colorCurve.Evaluate(_effectDuration.progress()));
    for (auto& data : _renderers) data.material->SetColor(colorKey, shown);
}

} // namespace Korvastel::KX::Battle
