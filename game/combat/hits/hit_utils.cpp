#include "game/combat/hits/hit_utils.h"
#include "engine/physics/collider.h"

namespace Korvastel::KX::Battle::HitUtils {

IBattleActor* GetHitCharacter(SceneObject* sceneObject) {
    return sceneObject && !sceneObject->isDestroyed() ? sceneObject->Get<IBattleActor>() : nullptr;
}

HelperHitData CreateHelperHitData(Vector2 from, Vector2 direction, const CastHit& hit) {
    auto* sceneObject = &hit.hitObject();
    return {from, direction, hit.distance, Vector3(hit.point), hit.normal, sceneObject, GetHitCharacter(sceneObject)};
}

void Init(HitData& data, const Contact& contact) {
    data.point = contact.point;
    data.normal = contact.normal;
    data.target = &contact.collider->sceneObject();
    data.targetActor = GetHitCharacter(data.target.get());
}
void Init(HitData& data, const HelperHitData& hit) {
    data.point = hit.point;
    data.normal = hit.normal;
    data.target = hit.hitSceneObject;
    data.targetActor = hit.hitActor;
}

} // namespace Korvastel::KX::Battle::HitUtils
