#include "framework/content/components/app_component_registry.h"
#include "framework/content/database/item_references.h"
#include "game/actors/actors/actor_utils.h"
#include "game/characters/stats/stat_utils.h"
#include "game/shots/attack/cast_launch.h"
#include "game/shots/projectiles/faction_filter.h"
#include "game/shots/projectiles/projectile_manager.h"

namespace Korvastel::KX::Battle {

// Leaves an area attack where the character dies.
class CharacterCastOnDeathComponent : public ActorComponent, public virtual IDeathHandler {
public:
    CastLaunch cast;
    void Death() override {
        auto* manager = AppComponents::AppComponentRegistry::Get<ProjectileManager>();
        if (!manager) return;
        auto faction = actor()->faction();
        auto damage = static_cast<float>(Stats::StatUtils::GetDamage(actor()->stats()));
        auto& place = actor()->transform();
        manager->Create(cast.Create(actor(), faction, damage, {Make<FactionHitFilter>(faction)}, place.position(), place.rotation()));
    }
};

// The first one counts.
class CharacterCastOnDeathModifierInfo : public DB::DBItem, public virtual IActorModifier {
public:
    ProjectileInfo* castInfo = nullptr;
    AttackTypeInfo* attackTypeInfo = nullptr;
    DamageTypeInfo* damageTypeInfo = nullptr;
    float radius = 0, startDelay = 0, lifetime = 0;
    std::vector<DB::ItemReference<IProjectileLaunchModifier>> castModifierReferences;
    void Apply(IBattleActor& actor) override {
        if (ActorUtils::GetRuntimeComponent<CharacterCastOnDeathComponent>(actor)) return;
        auto& cast = ActorUtils::AddRuntimeComponent<CharacterCastOnDeathComponent>(actor).cast;
        cast = {
            castInfo, attackTypeInfo, damageTypeInfo, radius, startDelay, lifetime, DBItemReferenceUtils::ToList(castModifierReferences)};
    }
};

KORVASTEL_TYPE(CharacterCastOnDeathModifierInfo, "Korvastel.KX") {
    type.Field("castInfo", &CharacterCastOnDeathModifierInfo::castInfo).NotNull();
    type.Field("attackTypeInfo", &CharacterCastOnDeathModifierInfo::attackTypeInfo).NotNull();
    type.Field("damageTypeInfo", &CharacterCastOnDeathModifierInfo::damageTypeInfo);
    type.Field("radius", &CharacterCastOnDeathModifierInfo::radius);
    type.Field("startDelay", &CharacterCastOnDeathModifierInfo::startDelay);
    type.Field("lifetime", &CharacterCastOnDeathModifierInfo::lifetime);
    type.Field("castModifierReferences", &CharacterCastOnDeathModifierInfo::castModifierReferences);
}

} // namespace Korvastel::KX::Battle
