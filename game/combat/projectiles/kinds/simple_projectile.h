#pragma once
#include "game/combat/projectiles/base_projectile.h"
#include "game/shots/projectiles/projectile_helper.h"

namespace Korvastel::KX::Battle {

// The base of all kinds of shots: one stands on the root of each template. A kind says which parts make it what it is.
class SimpleProjectile : public BaseProjectile {
public:
    SimpleProjectile() : BaseProjectile(_projectileHelper) {}
    float radius = 0.1f; // at scale 1
    ProjectileHelper& helper() { return _projectileHelper; }
    float GetScale() const { return _scale; }
    void SetScale(float scale);

    void Initialize(ProjectileSpawnProcess& spawnProcess) override;
    void OnFixedUpdate() override { _projectileHelper.Update(*this); }

    void OnCreate() override { _defaultRadius = radius; }
    void OnSwitchOff() override;
protected:
    virtual void OnSetScale(float /*scale*/) {}
    // After the parts that every shot has. The launch belongs to the shot's passport by then.
    virtual void OnSimpleInitialize(ProjectileLaunchData& /*launchData*/) {}
private:
    ProjectileHelper _projectileHelper;
    float _defaultRadius = 0, _scale = 1;
};

} // namespace Korvastel::KX::Battle
