#include "framework/content/database/item_references.h"
#include "game/basics/events/battle_event_controller.h"
#include "game/basics/tools/battle_math_utils.h"
#include "game/basics/tools/dispatch.h"
#include "game/characters/stats/stat_utils.h"
#include "game/combat/shot_parts/actions/keep_flying.h"
#include "game/shots/projectiles/projectile_effects.h"

namespace Korvastel::KX::Battle {

class ProjectileSplitModifierInfo : public DB::DBItem, public virtual IProjectileLaunchModifier {
public:
    DB::ItemReference<IProjectileSource> customProjectileReference; // none: the shot's own
    bool requireCharacter = true;
    int32_t splitAmount = 4;
    float damageModifier = 0.4f;
    float projectileSpeed = 25; // for custom shots
    std::vector<DB::ItemReference<IProjectileLaunchModifier>> projectileModifierReferences;
    void Apply(ProjectileLaunchData& launchData) override;
};

// Splits into shots that fly from the hit to all sides, except straight on.
class ProjectileActionSplit : public Object, public virtual IProjectileHitHandler {
public:
    explicit ProjectileActionSplit(const ProjectileSplitModifierInfo& info) : _info(info) {}
    int32_t priority() const override { return ProjectileActionPriority::Middle; }
    void HandleHit(ProjectileHitData& hit) override {
        auto* passport = ProjectileUtils::GetPassport(*hit.projectile);
        if (!passport || !passport->launchData() || (_info.requireCharacter && !KeepFlying::TargetCharacter(hit))) return;
        for (int32_t piece = 1; piece <= _info.splitAmount; ++piece) {
            float angle = (static_cast<float>(piece) + 0.5f) * 360 / static_cast<float>(_info.splitAmount);
            BattleEventController::Queue(Make<SpawnProjectileBattleEvent>(CreatePiece(hit, *passport->launchData(), angle)));
        }
    }
private:
    ProjectileLaunchRecord CreatePiece(const ProjectileHitData& hit, const ProjectileLaunchData& original, float angle) const {
        auto& projectile = *hit.projectile;
        auto* customSource = _info.customProjectileReference.get();
        auto launch = ProjectileLaunchDataPool::Get();
        launch->projectileSource = customSource ? customSource : original.projectileSource;
        launch->point = original.point;
        launch->position = Vector3(hit.besidePoint().xy(), projectile.transform().position().z);
        launch->rotation = BattleMathUtils::Rotate(projectile.transform().rotation(), angle);
        launch->attackType = hit.damage.attackType;
        launch->damageType = hit.damage.damageType;
        launch->owner = hit.owner;
        launch->faction = projectile.faction();
        launch->maxDistance = original.maxDistance;
        auto& map = Stats::StatUtils::Map();
        Stats::StatUtils::CopyCurrentStatsTo(projectile.stats(), *launch->statContainer);
        Stats::StatUtils::MultiplyStatValue(*launch->statContainer, map.attackDamageInfo, _info.damageModifier);
        if (customSource) {
            launch->statContainer->RemoveStat(map.projectileSpeedInfo);
            Stats::StatUtils::IncreaseStatValue(*launch->statContainer, map.projectileSpeedInfo, _info.projectileSpeed);
        }
        if (auto* character = KeepFlying::TargetCharacter(hit)) launch->AddFilter(Make<SceneObjectHitFilter>(character->sceneObject()));
        for (auto& filter : hit.hitFilters) launch->AddFilter(filter);
        WalkLive(DBItemReferenceUtils::ToList(_info.projectileModifierReferences), "Apply",
                 [&](IProjectileLaunchModifier& modifier) { modifier.Apply(*launch); });
        return launch;
    }
    const ProjectileSplitModifierInfo& _info;
};

void ProjectileSplitModifierInfo::Apply(ProjectileLaunchData& launchData) { launchData.Add(Make<ProjectileActionSplit>(*this)); }

KORVASTEL_TYPE(ProjectileSplitModifierInfo, "Korvastel.KX") {
    type.Field("customProjectileReference", &ProjectileSplitModifierInfo::customProjectileReference);
    type.Field("requireCharacter", &ProjectileSplitModifierInfo::requireCharacter);
    type.Field("splitAmount", &ProjectileSplitModifierInfo::splitAmount);
    type.Field("damageModifier", &ProjectileSplitModifierInfo::damageModifier);
    type.Field("projectileSpeed", &ProjectileSplitModifierInfo::projectileSpeed);
    type.Field("projectileModifierReferences", &ProjectileSplitModifierInfo::projectileModifierReferences);
}

} // namespace Korvastel::KX::Battle
