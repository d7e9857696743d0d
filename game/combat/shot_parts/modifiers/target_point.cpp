#include "engine/math/random.h"
#include "framework/content/components/app_component_registry.h"
#include "framework/core/collections/array_utils.h"
#include "game/actors/actors/character_manager.h"
#include "game/actors/components/character_attack.h"
#include "game/basics/tools/battle_math_utils.h"
#include "game/shots/projectiles/projectile_launch.h"

// Sets where a shot ends.
namespace Korvastel::KX::Battle {

class SpecifyTargetModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    bool findNewTarget = false; // any target; otherwise the one that the owner is aiming at
    bool updateDirection = true, updateDistance = true;
    float angleAccuracy = 0; // degrees
    void Apply(ProjectileLaunchData& launchData) override {
        Vector2 direction = BattleMathUtils::GetDirection(launchData.rotation);
        if (auto target = launchData.owner ? FindTarget(*launchData.owner) : std::nullopt) {
            Vector2 way = *target - launchData.position.xy();
            if (updateDirection) direction = way;
            if (updateDistance) launchData.maxDistance = way.magnitude();
        }
        float turn = Random::Range(0.0f, angleAccuracy + 1) - angleAccuracy * 0.5f;
        launchData.rotation = BattleMathUtils::Rotate(BattleMathUtils::GetRotation(direction), turn);
    }
private:
    std::optional<Vector2> FindTarget(IBattleActor& owner) const {
        if (findNewTarget) {
            auto* manager = AppComponents::AppComponentRegistry::Get<CharacterManager>();
            auto* target = manager ? Utils::ArrayUtils::RandomItem(manager->GetAllTargets(owner)) : nullptr;
            if (target) return target->transform().position().xy();
        }
        auto* aim = owner.componentStorage().Get<IAttackAimComponent>();
        return !findNewTarget && aim && aim->HasTarget() ? std::optional(aim->GetCurrentTarget()) : std::nullopt;
    }
};

// Shots from a height land at a random distance.
class ProjectileRandomMaxDistanceModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    float minDistance = 0, maxDistance = 1;
    void Apply(ProjectileLaunchData& launchData) override {
        launchData.maxDistance = Random::Range(minDistance, maxDistance);
        Vector2 facing = BattleMathUtils::GetDirection(launchData.rotation).normalized();
        Vector3 way(facing * launchData.maxDistance, BattleMathUtils::GetHeight(launchData.position)); // down is +z
        if (way.magnitude() > 0) launchData.rotation = Quaternion::FromTo({0, 1, 0}, way.normalized());
    }
};

KORVASTEL_TYPE(SpecifyTargetModifierInfo, "Korvastel.KX") {
    type.Field("findNewTarget", &SpecifyTargetModifierInfo::findNewTarget);
    type.Field("updateDirection", &SpecifyTargetModifierInfo::updateDirection);
    type.Field("updateDistance", &SpecifyTargetModifierInfo::updateDistance);
    type.Field("angleAccuracy", &SpecifyTargetModifierInfo::angleAccuracy);
}
KORVASTEL_TYPE(ProjectileRandomMaxDistanceModifierInfo, "Korvastel.KX") {
    type.Field("minDistance", &ProjectileRandomMaxDistanceModifierInfo::minDistance);
    type.Field("maxDistance", &ProjectileRandomMaxDistanceModifierInfo::maxDistance);
}

} // namespace Korvastel::KX::Battle
