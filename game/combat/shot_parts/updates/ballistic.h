#pragma once
#include "game/shots/projectiles/projectile_helper.h"

namespace Korvastel::KX::Battle {

// Lifts a shot into an arc that ends on the ground, at its greatest distance.
class BallisticProjectileComponent : public Object, public virtual IProjectileUpdateHandler {
public:
    Vector3 startPosition;
    float heightPerDistance = 1, maxHeight = 1; // of the arc's peak
    float maxDistance = 0;
    int32_t priority() const override { return ProjectileUpdatePriority::Move - 1; }
    void Update(ProjectileUpdateData& updateData) override;
    float GetHeight(float traveledDistance) const;
};

} // namespace Korvastel::KX::Battle
