#include "game/actors/actors/actor_utils.h"
#include "game/actors/stats/stat_utils.h"
#include "game/battle/math/battle_math_utils.h"
#include "game/battle/math/behaviour_duration.h"
#include "game/battle/session/battle_layers.h"
#include "game/combat/hits/filters/faction_filter.h"
#include "game/combat/hits/filters/projectile_filters.h"
#include "game/combat/projectiles/actions/explosion.h"
#include "game/combat/projectiles/characters_around.h"
#include "game/combat/projectiles/grenade.h"
#include "game/combat/projectiles/projectile_manager.h"
#include "framework/core/random/random_utils.h"

namespace Korvastel::KX::Battle {

// Throws one of its grenades at somebody nearby.
class BaseGrenadeComponent : public Object {
public:
    std::vector<GrenadeCast> casts;
    float attackRadius = 0;
    Ref<Stats::IStatValue> damageMultiplierStat; // added to 1; may be none

    void Init(IBattleActor& actor) {
        _thrower = &actor;
        auto layers = Make<LayerHitFilter>();
        layers->ignoreLayerMask = LayerMask{1u << BattleLayers::Obstacle()};
        _hitFilters = {Make<FactionHitFilter>(actor.faction()), layers};
    }
    bool Shoot() {
        auto targets = ProjectileUtils::FindCharactersAround(_thrower->transform().position().xy(), attackRadius, _hitFilters);
        auto* manager = AppComponentRegistry::Get<ProjectileManager>();
        if (targets.empty() || casts.empty() || !manager) return false;
        using Utils::RandomUtils;
        auto* target = RandomUtils::RandomItem(targets, RandomUtils::GetSeed());
        manager->Create(CreateLaunchData(RandomUtils::RandomItem(casts, RandomUtils::GetSeed()), target->transform().position().xy()));
        return true;
    }
private:
    ProjectileLaunchRecord CreateLaunchData(const GrenadeCast& cast, Vector2 target) const {
        auto launch = ProjectileLaunchDataPool::Get();
        auto& place = _thrower->transform();
        Vector2 way = target - place.position().xy();
        launch->projectileSource = cast.projectileInfo;
        launch->point = &place;
        launch->position = place.position();
        launch->rotation = BattleMathUtils::GetRotation(way);
        launch->attackType = cast.attackType;
        launch->damageType = cast.damageType;
        launch->owner = _thrower;
        launch->faction = _thrower->faction();
        launch->maxDistance = way.magnitude();
        float multiplier = damageMultiplierStat ? 1 + damageMultiplierStat->value() : 1;
        Stats::StatUtils::SetDamage(*launch->statContainer, static_cast<float>(Stats::StatUtils::GetDamage(_thrower->stats(), cast.damagePercent * multiplier)));
        Stats::StatUtils::IncreaseStatValue(*launch->statContainer, Stats::StatUtils::Map().projectileSpeedInfo, cast.projectileSpeed);
        for (auto& filter : _hitFilters) launch->AddFilter(filter);
        auto explosion = Make<ProjectileActionExplosion>();
        explosion->momentType = ProjectileActionExplosion::ExplosionMomentType::LastHit;
        explosion->castInfo = cast.castInfo;
        explosion->radius = cast.castRadius;
        explosion->damageModifier = 1;
        explosion->castModifiers = cast.castModifiers;
        launch->Add(explosion);
        return launch;
    }
    Ref<IBattleActor> _thrower;
    HitFilters _hitFilters;
};

class ActorGrenadeComponent : public ActorComponent, public virtual IUpdatable {
public:
    std::shared_ptr<BaseGrenadeComponent> baseComponent;
    float minCooldown = 0, maxCooldown = 0;       // seconds
    Ref<Stats::IStatValue> cooldownReductionStat; // a fraction of them; may be none
    void Init() { baseComponent->Init(*actor()); }
    void ResetCooldown() {
        _cooldown.Restart(Random::Range(minCooldown, maxCooldown) * (cooldownReductionStat ? 1 - cooldownReductionStat->value() : 1));
    }
    void Update() override {
        if (!_cooldown.isActive() && baseComponent->Shoot()) ResetCooldown();
    }
private:
    BehaviourDuration _cooldown;
};

class CharacterGrenadeModifierInfo : public DB::DBItem, public virtual IActorModifier {
public:
    std::vector<DB::DBItemReference> launchReferences;
    float minCooldown = 5, maxCooldown = 10, attackRange = 10;
    Stats::StatInfo *damageMultiplierStat = nullptr, *cooldownReductionStat = nullptr;
    void Apply(IBattleActor& actor) override {
        auto thrower = Make<BaseGrenadeComponent>();
        thrower->attackRadius = attackRange;
        for (auto& launch : DBItemReferenceUtils::ToList<GrenadeLaunchInfo>(launchReferences)) thrower->casts.push_back(launch->CreateCast());
        thrower->damageMultiplierStat = StatOf(actor, damageMultiplierStat);
        auto& component = ActorUtils::AddRuntimeComponent<ActorGrenadeComponent>(actor);
        component.baseComponent = thrower;
        component.minCooldown = minCooldown;
        component.maxCooldown = maxCooldown;
        component.cooldownReductionStat = StatOf(actor, cooldownReductionStat);
        component.Init();
        component.ResetCooldown();
    }
private:
    static Stats::IStatValue* StatOf(IBattleActor& actor, Stats::StatInfo* info) { return info ? actor.stats().GetStat(info) : nullptr; }
};

KORVASTEL_TYPE(CharacterGrenadeModifierInfo, "Korvastel.KX") {
    type.Field("launchReferences", &CharacterGrenadeModifierInfo::launchReferences).NotEmpty().ItemType<GrenadeLaunchInfo>();
    type.Field("minCooldown", &CharacterGrenadeModifierInfo::minCooldown);
    type.Field("maxCooldown", &CharacterGrenadeModifierInfo::maxCooldown);
    type.Field("attackRange", &CharacterGrenadeModifierInfo::attackRange);
    type.Field("damageMultiplierStat", &CharacterGrenadeModifierInfo::damageMultiplierStat);
    type.Field("cooldownReductionStat", &CharacterGrenadeModifierInfo::cooldownReductionStat);
}

} // namespace Korvastel::KX::Battle
