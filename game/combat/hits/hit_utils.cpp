#include "game/combat/hits/hit_utils.h"
#include "engine/physics/collider.h"
#include "game/actors/attachments/battle_attachments.h"

namespace Korvastel::KX::Battle::HitUtils {

IBattleActor* GetHitCharacter(SceneObject* sceneObject) {
    return sceneObject && !sceneObject->isDestroyed() ? sceneObject->Get<IBattleActor>() : nullptr;
}

// A shield or a weapon that follows a character counts as that character.
static IBattleActor* GetHitCharacterAdvanced(SceneObject& sceneObject) {
    auto* character = GetHitCharacter(&sceneObject);
    auto* attachments = character ? nullptr : AppComponentRegistry::Get<BattleAttachments>();
    return attachments ? attachments->GetOwner(sceneObject.transform()) : character;
}

HelperHitData CreateHelperHitData(Vector2 from, Vector2 direction, const CastHit& hit) {
    auto* sceneObject = &hit.hitObject();
    return {from, direction, hit.distance, Vector3(hit.point), hit.normal, sceneObject, GetHitCharacterAdvanced(*sceneObject)};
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
