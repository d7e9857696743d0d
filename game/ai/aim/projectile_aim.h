#pragma once
#include "engine/graphics/line_renderer.h"
#include "game/actors/actors/actor_hooks.h"
#include "game/basics/tools/gizmos.h"
#include "game/shots/projectiles/hit_helper.h"

namespace Korvastel::KX::Battle::Aim {

// Shows where a character's shot will go, off walls too. Stays with him, and is seen while he aims.
class CharacterProjectileAimComponent : public ActorComponent,
                                        public virtual IUpdatable,
                                        public virtual IFixedUpdatable,
                                        public virtual IGizmos {
public:
    const SceneObject* aimTemplate = nullptr; // with a LineRenderer
    int32_t bounceAmount = 0;
    HitFilters hitFilters; // decide what stops the line; without any, all but allies and half obstacles do

    void Initialize(); // again after another template was set
    void Enable();
    void Disable();
    void Update() override;
    void FixedUpdate() override;
    void OnDrawGizmos(bool isSelected) override;
    const std::vector<Vector3>& hitPoints() const { return _hitPoints; } // from the shoot point on
private:
    void UpdateHitPoints();
    const HelperHitData* FindHit(const std::vector<HelperHitData>& hits) const;
    bool IgnoreHit(const HelperHitData& hit) const;

    Ref<SceneObject> _aimObject, _bounceObject;
    Ref<LineRenderer> _lineRenderer;
    Ref<Transform> _shootPoint;
    std::vector<Vector3> _hitPoints;
    std::vector<Vector2> _normals; // at all but the first of them
    bool _enabled = false;
};

} // namespace Korvastel::KX::Battle::Aim
