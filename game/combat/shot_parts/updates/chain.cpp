#include "game/combat/shot_parts/updates/chain.h"
#include "game/actors/actors/actor_utils.h"
#include "game/basics/tools/battle_math_utils.h"

namespace Korvastel::KX::Battle {

void ProjectileChainUpdater::Initialize(IProjectile& projectile, ProjectileHelper& projectileHelper) {
    _projectileHelper = &projectileHelper;
    _laserRenderer = projectile.sceneObject().GetBelow<ILaserRenderer>();
}

void ProjectileChainUpdater::Update(ProjectileUpdateData& updateData) {
    if (!ActorUtils::IsAliveActor(owner) || !ActorUtils::IsAliveActor(target)) {
        updateData.keepAlive = false;
        return;
    }
    Vector3 from = BattleMathUtils::SetHeight(owner->transform().position(), height),
            to = BattleMathUtils::SetHeight(target->transform().position(), height);
    _projectileHelper->FindHits(HitHelper::CreateDefaultHitCastParams(from.xy(), to.xy(), radius));
    std::vector<HelperHitData> hits = _projectileHelper->hits();
    HitHelper::KeepOneHitEach(hits);
    for (auto& hit : hits) {
        if (_projectileHelper->IgnoresHit(hit)) continue;
        hit.point.z = updateData.projectileTransform->position().z;
        _projectileHelper->Hit(*updateData.projectile, hit);
    }
    updateData.projectileTransform->setRotation(BattleMathUtils::GetRotation((to - from).xy()));
    updateData.newPosition = from;
    if (!_laserRenderer) return;
    _laserRenderer->Clear();
    _laserRenderer->AddLine(from, to);
}

} // namespace Korvastel::KX::Battle
