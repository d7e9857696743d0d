#include "engine/math/random.h"
#include "game/actors/actors/actor_utils.h"
#include "game/combat/projectiles/kinds/raycast_projectile.h"
#include "game/combat/projectiles/projectile_hit.h"

namespace Korvastel::KX::Battle {

// Throws shots back, by chance.
class ProjectileReflectActorComponent : public ActorComponent, public virtual IProjectileHitPreModifier {
public:
    float chance = 0;
    void Modify(ProjectileHitData& hitData, bool& ignoreHit) override {
        auto* reflect = hitData.projectile ? hitData.projectile->componentStorage().Get<ProjectileReflectComponent>() : nullptr;
        if (!reflect || Random::value() >= chance) return;
        reflect->Reflect(hitData, *actor());
        ignoreHit = true;
    }
};

class ProjectileReflectActorModifierInfo : public DB::DBItem, public virtual IActorModifier {
public:
    float chance = 0;
    void Apply(IBattleActor& actor) override { ActorUtils::AddRuntimeComponent<ProjectileReflectActorComponent>(actor).chance = chance; }
};

KORVASTEL_TYPE(ProjectileReflectActorModifierInfo, "Korvastel.KX") { type.Field("_chance", &ProjectileReflectActorModifierInfo::chance); }

} // namespace Korvastel::KX::Battle
