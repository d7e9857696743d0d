#include "game/combat/shot_parts/kinds/raycast_projectile.h"
#include "game/combat/shot_parts/updates/ballistic.h"

namespace Korvastel::KX::Battle {

// Flies in an arc. It hits everything on its way, however high it flies.
class BallisticProjectile : public BaseRaycastProjectile {
public:
    float heightPerDistance = 1, maxHeight = 1;
protected:
    void SetupComponents(ProjectileLaunchData& launchData) override {
        BaseRaycastProjectile::SetupComponents(launchData);
        auto arc = Make<BallisticProjectileComponent>();
        arc->startPosition = launchData.position;
        arc->heightPerDistance = heightPerDistance;
        arc->maxHeight = maxHeight;
        arc->maxDistance = launchData.maxDistance;
        helper().AddProjectileComponent(arc);
    }
};

KORVASTEL_TYPE(BallisticProjectile, "Korvastel.KX") {
    type.Field("heightPerDistance", &BallisticProjectile::heightPerDistance);
    type.Field("maxHeight", &BallisticProjectile::maxHeight);
}

} // namespace Korvastel::KX::Battle
