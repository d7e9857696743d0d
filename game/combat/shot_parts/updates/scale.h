#pragma once
#include "game/shots/projectiles/projectile_helper.h"

namespace Korvastel::KX::Battle {

// The size of a shot when it is launched.
class ProjectileScaleModifier : public Object, public virtual IProjectileShotHandler {
public:
    explicit ProjectileScaleModifier(float scale) : scale(scale) {}
    float scale;
    int32_t priority() const override { return 0; }
    void HandleShot(ShotData& shot) override;
};

} // namespace Korvastel::KX::Battle
