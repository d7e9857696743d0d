#include "game/shots/projectiles/projectile_hit.h"

namespace Korvastel::KX::Battle {

namespace {
class ProjectileHitHandlerBridge final : public Object, public virtual IProjectileHitHandler {
public:
    explicit ProjectileHitHandlerBridge(std::shared_ptr<IHitHandler> handler) : _hitHandler(std::move(handler)) {}
    int32_t priority() const override { return _hitHandler->priority(); }
    void HandleHit(ProjectileHitData& hit) override { _hitHandler->HandleHit(hit); }
private:
    std::shared_ptr<IHitHandler> _hitHandler;
};
} // namespace

std::shared_ptr<IProjectileHitHandler> HitUtils::ToProjectileHitHandler(std::shared_ptr<IHitHandler> handler) {
    return Make<ProjectileHitHandlerBridge>(std::move(handler));
}

KORVASTEL_TYPE(ProjectileAbsorber, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
