#include "framework/content/factory/json_table.h"
#include "game/actors/stats/stat_utils.h"
#include "game/ai/phases/attacking/attack_phase.h"
#include "game/battle/math/battle_math_utils.h"
#include "game/combat/attack/attack_launch.h"
#include "game/combat/hits/filters/faction_filter.h"

namespace Korvastel::KX::Battle::AI {

// A fan of shots. They hurt only when a launch modifier says so.
class MultiShotAttackBehaviour : public BaseAttackBehaviour {
public:
    ProjectileInfo* projectileInfo = nullptr;
    int32_t projectileCount = 1;
    float angleStep = 45, startAngle = 0; // degrees
    float projectileSpeed = 0, projectileLifeTime = 0;
    float distance = 0; // 0: as far as they get in their time
    std::vector<std::string> shootPointBones; // each of them fires a whole fan, its own way
    std::vector<std::shared_ptr<IAttackLaunchHandler>> attackLaunchHandlers;
    ProjectileLaunchModifiers projectileLaunchModifiers;
protected:
    void ReleaseAttack(IBattleActor& actor, Vector2 direction, const DamageData& damageData) override;
private:
    void Shoot(IBattleActor& actor, Transform& point, const Quaternion& rotation, const DamageData& damageData);
};

namespace {
// What the shooter gives to all his shots.
class DefaultModifier final : public Object, public virtual IProjectileLaunchModifier {
    void Apply(ProjectileLaunchData& launchData) override {
        if (!launchData.owner) return;
        if (auto* source = launchData.owner->componentStorage().Get<IAttackModifierSource>())
            static_cast<IProjectileLaunchModifier&>(*source).Apply(launchData);
        launchData.AddFilter(Make<FactionHitFilter>(launchData.owner->faction()));
    }
};
} // namespace

void MultiShotAttackBehaviour::ReleaseAttack(IBattleActor& actor, Vector2 direction, const DamageData& damageData) {
    bool hasBone = false;
    for (auto& name : shootPointBones) {
        auto* bone = BehaviourUtils::FindBone(actor, name);
        if (bone) Shoot(actor, *bone, bone->rotation(), damageData);
        hasBone |= bone != nullptr;
    }
    if (!hasBone) Shoot(actor, BehaviourUtils::GetAttackPoint(actor), BattleMathUtils::GetRotation(direction), damageData);
}

void MultiShotAttackBehaviour::Shoot(IBattleActor& actor, Transform& point, const Quaternion& rotation, const DamageData& damageData) {
    auto& map = Stats::StatUtils::Map();
    auto attack = AttackLaunchDataPool::Get();
    attack->owner = &actor;
    attack->attackType = damageData.attackType;
    attack->damageType = damageData.damageType;
    for (int32_t i = 0; i < projectileCount; ++i) {
        auto step = static_cast<float>(i % 2 == 0 ? (i + 1) / 2 : -(i + 1) / 2); // 0, -1, 1, -2, 2
        auto launch = ProjectileLaunchDataPool::Get();
        launch->projectileSource = projectileInfo;
        launch->point = &point;
        launch->position = point.position();
        launch->rotation = BattleMathUtils::Rotate(rotation, startAngle + angleStep * step);
        launch->attackType = damageData.attackType;
        launch->damageType = damageData.damageType;
        launch->owner = &actor;
        launch->maxDistance = distance > 0 ? distance : projectileLifeTime * projectileSpeed;
        launch->faction = actor.faction();
        Stats::StatUtils::SetDamage(*launch->statContainer, static_cast<float>(damageData.initialValue));
        Stats::StatUtils::IncreaseStatValue(*launch->statContainer, map.projectileSpeedInfo, projectileSpeed);
        Stats::StatUtils::IncreaseStatValue(*launch->statContainer, map.projectileLifetimeInfo, projectileLifeTime);
        auto& element = attack->elements.emplace_back(ProjectileAttackElement{true, std::move(launch), {Make<DefaultModifier>()}});
        element.modifiers.insert(element.modifiers.end(), projectileLaunchModifiers.begin(), projectileLaunchModifiers.end());
    }
    for (auto& handler : attackLaunchHandlers)
        if (handler) attack->AddComponent(handler, 0);
    AttackLaunchUtils::Launch(*attack);
}

KORVASTEL_JSON(MultiShotAttackBehaviour) {
    json.Base<BaseAttackBehaviour>();
    json.Key("projectileCount", &MultiShotAttackBehaviour::projectileCount).Needed();
    json.Key("angleStep", &MultiShotAttackBehaviour::angleStep);
    json.Key("startAngle", &MultiShotAttackBehaviour::startAngle);
    json.Key("projectileInfo", &MultiShotAttackBehaviour::projectileInfo).Needed();
    json.Key("projectileSpeed", &MultiShotAttackBehaviour::projectileSpeed).Needed();
    json.Key("projectileLifeTime", &MultiShotAttackBehaviour::projectileLifeTime).Needed();
    json.Key("distance", &MultiShotAttackBehaviour::distance);
    json.Key("pointBones", &MultiShotAttackBehaviour::shootPointBones);
    json.Key("attackLaunchHandlers", &MultiShotAttackBehaviour::attackLaunchHandlers);
    json.Key("launchModifiers", &MultiShotAttackBehaviour::projectileLaunchModifiers);
}

} // namespace Korvastel::KX::Battle::AI
