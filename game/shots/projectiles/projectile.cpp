#include "game/shots/projectiles/projectile.h"
#include "engine/math/random.h"
#include "engine/time/clock.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Battle {

ProjectilePassport::ProjectilePassport(ProjectileLaunchRecord launchData) : _launchData(std::move(launchData)), _createdAt(Time::now()) {}
void ProjectilePassport::Clear() {
    _launchData.reset();
    _createdAt = 0;
}

int32_t ProjectileDamageComponent::GetDamage() const { return projectile ? Stats::StatUtils::GetDamage(projectile->stats()) : 0; }
void ProjectileDamageComponent::Modify(float multiplier) {
    if (projectile) Stats::StatUtils::MultiplyStatValue(projectile->stats(), Stats::StatUtils::Map().attackDamageInfo, multiplier);
}

int32_t ProjectileUtils::GetRandomHitId() { return Random::Range(INT32_MIN, INT32_MAX); }

void ProjectileUtils::TakeParts(const ProjectileLaunchData& launchData, Components::ComponentStorage& storage) {
    for (auto& part : launchData.componentStorage.internalComponents()) {
        auto* own = Cast<IOwnPart>(part.component.get());
        storage.Add(own ? own->Copy() : part.component, part.priority);
    }
}

KORVASTEL_TYPE(ShootPoint, "Korvastel.KX") {}
KORVASTEL_TYPE(MuzzlePoint, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
