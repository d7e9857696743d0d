#pragma once
#include "game/shots/projectiles/base_projectile_helper.h"

namespace Korvastel::KX::Battle {

// What is launched, as a part of its template's root: an actor whose parts and stats its helper keeps. The manager knows it while it is
// on.
class BaseProjectile : public Component, public virtual IProjectile, public virtual IProjectileInitializer {
public:
    const std::string& id() const override { return _parts.id(); }
    SceneObject& sceneObject() const override { return Component::sceneObject(); }
    Transform& transform() const override { return Component::transform(); }
    Components::ComponentStorage& componentStorage() override { return _parts.componentStorage(); }
    Stats::IAdvancedStatContainer& stats() override { return _parts.statContainer(); }
    CharacterFaction faction() const override { return _parts.faction(); }

    void OnSwitchOn() override;
    void OnSwitchOff() override; // back into its pool
protected:
    explicit BaseProjectile(BaseProjectileHelper& helper) : _parts(helper) {}
private:
    BaseProjectileHelper& _parts; // the kind's helper
};

} // namespace Korvastel::KX::Battle
