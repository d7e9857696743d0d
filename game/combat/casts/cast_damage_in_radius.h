#pragma once
#include "game/combat/casts/cast_helper.h"

namespace Korvastel::KX::Battle {

// An area attack: it announces itself, then hurts everybody within its circle for a while, at least once. One stands on the root of
// each template.
class CastDamageInRadius : public Component, public virtual IProjectile, public virtual IProjectileInitializer {
public:
    Event<> damageBegin;
    float radius = 2;
    float delayBeforeDamage = 0; // seconds
    float damageDuration = 1;
    float distance = 0; // by which the circle is drawn out, to where it faces

    const std::string& id() const override { return _castHelper.id(); }
    SceneObject& sceneObject() const override { return Component::sceneObject(); }
    Transform& transform() const override { return Component::transform(); }
    Components::ComponentStorage& componentStorage() override { return _castHelper.componentStorage(); }
    Stats::IAdvancedStatContainer& stats() override { return _castHelper.statContainer(); }
    CharacterFaction faction() const override { return _castHelper.faction(); }

    void Initialize(ProjectileSpawnProcess& spawnProcess) override;
    void OnFixedUpdate() override;

    void OnCreate() override;
    void OnSwitchOn() override;
    void OnSwitchOff() override; // back into its pool
private:
    void Activate();
    void CheckDamage();
    CastHelper _castHelper;
    float _defaultStartDelay = 0, _defaultRadius = 0;
    double _startedAt = 0;
    bool _isActive = false;
    bool _damageDone = false;
};

} // namespace Korvastel::KX::Battle
