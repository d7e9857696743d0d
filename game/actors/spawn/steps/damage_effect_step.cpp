#include "engine/animation/animator.h"
#include "engine/graphics/material.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/spawn/spawn_request.h"
#include "game/combat/damage/damage_feedback.h"

namespace Korvastel::KX::Battle {

class CharacterDamageEffectInitializer : public Component, public virtual IBattleCharacterInitializer {
public:
    float scale = 0.9f;
    AnimationCurve scaleCurve;
    float scaleEffectDuration = 0.15f; // seconds
    Material* effectMaterial = nullptr;
    std::string materialColorKey = Material::MainColor;
    Color effectColor = Color::White();
    AnimationCurve materialCurve;
    float materialEffectDuration = 0.15f;

    void Init(CharacterSpawnProcess& process) override {
        auto& character = *process.characterController;
        auto* animator = character.sceneObject().GetBelow<Animator>();
        auto& pulse = ActorUtils::AddRuntimeComponent<CharacterDamageAnimationComponent>(character);
        pulse.root = animator ? &animator->transform() : &character.transform();
        pulse.scale = scale;
        pulse.scaleCurve = scaleCurve;
        pulse.duration = scaleEffectDuration;
        pulse.Initialize();
        auto& flash = ActorUtils::AddRuntimeComponent<CharacterDamageMaterialEffectComponent>(character);
        flash.material = effectMaterial;
        flash.colorKey = materialColorKey;
        flash.color = effectColor;
        flash.colorCurve = materialCurve;
        flash.duraion = materialEffectDuration;
        flash.RefreshRenderers();
    }
};

KORVASTEL_TYPE(CharacterDamageEffectInitializer, "Korvastel.KX") {
    type.Field("scale", &CharacterDamageEffectInitializer::scale);
    type.Field("scaleCurve", &CharacterDamageEffectInitializer::scaleCurve);
    type.Field("scaleEffectDuration", &CharacterDamageEffectInitializer::scaleEffectDuration);
    type.Field("effectMaterial", &CharacterDamageEffectInitializer::effectMaterial);
    type.Field("materialColorKey", &CharacterDamageEffectInitializer::materialColorKey);
    type.Field("effectColor", &CharacterDamageEffectInitializer::effectColor);
    type.Field("materialCurve", &CharacterDamageEffectInitializer::materialCurve);
    type.Field("materialEffectDuration", &CharacterDamageEffectInitializer::materialEffectDuration);
}

} // namespace Korvastel::KX::Battle
