#pragma once
#include "game/actors/actors/character_controller.h"
#include "game/shots/projectiles/hit_data.h"

// The filters that reject one sort of thing.
namespace Korvastel::KX::Battle {

class IgnoreCharacterHitFilter : public Object, public virtual IHitFilter {
public:
    bool IgnoreHit(const HitFilterData& hit) override { return Cast<BattleCharacterController>(hit.hitActor); }
};
class OnlyCharacterHitFilter : public Object, public virtual IHitFilter {
public:
    bool IgnoreHit(const HitFilterData& hit) override { return !Cast<BattleCharacterController>(hit.hitActor); }
};
class IgnoreObstacleHitFilter : public Object, public virtual IHitFilter {
public:
    bool IgnoreHit(const HitFilterData& hit) override;
};
class IgnoreWallHitFilter : public Object, public virtual IHitFilter {
public:
    bool IgnoreHit(const HitFilterData& hit) override;
};
class SceneObjectHitFilter : public Object, public virtual IHitFilter {
public:
    SceneObjectHitFilter() = default;
    explicit SceneObjectHitFilter(SceneObject& sceneObject) : sceneObject(&sceneObject) {}
    Ref<SceneObject> sceneObject;
    bool IgnoreHit(const HitFilterData& hit) override { return sceneObject && sceneObject.get() == hit.hitSceneObject; }
};

} // namespace Korvastel::KX::Battle
