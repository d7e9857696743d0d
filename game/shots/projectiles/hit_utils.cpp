#include "game/shots/projectiles/hit_utils.h"
#include "engine/physics/collider.h"
#include "engine/scene/layers.h"
#include "game/actors/attachments/battle_attachments.h"
#include "game/actors/components/bounds.h"
#include "game/basics/tools/battle_math_utils.h"

namespace Korvastel::KX::Battle::HitUtils {

IBattleActor* GetHitCharacter(SceneObject* sceneObject) {
    return sceneObject && !sceneObject->isDestroyed() ? sceneObject->Get<IBattleActor>() : nullptr;
}
IBattleActor* GetHitCharacterAdvanced(const CastHit& hit) {
    auto& touched = hit.hitObject();
    if (auto* character = GetHitCharacter(&touched)) return character;
    auto* attachments = AppComponents::AppComponentRegistry::Get<BattleAttachments>();
    return attachments ? attachments->GetOwner(touched.transform()) : nullptr;
}

HelperHitData CreateHelperHitData(Vector2 from, Vector2 direction, const CastHit& hit) {
    auto* sceneObject = &hit.hitObject();
    return {from, direction, hit.distance, Vector3(hit.point), hit.normal, sceneObject, GetHitCharacterAdvanced(hit)};
}

float CalculateHitHeight(float currentHeight, IBattleActor* actor) {
    auto* component = actor ? actor->componentStorage().Get<ActorBoundsComponent>() : nullptr;
    if (!component) return currentHeight;
    float centre = BattleMathUtils::GetHeight(actor->transform().position() + component->bounds().center);
    float half = std::abs(component->bounds().extents.z);
    return Clamp(currentHeight, centre - half, centre + half);
}

void SetLayerMask(uint32_t& mask, int layer, bool enabled) {
    uint32_t bit = 1u << (layer & (Layers::Most - 1));
    mask = enabled ? mask | bit : mask & ~bit;
}
void SetLayerMask(uint32_t& mask, const std::string& layerName, bool enabled) {
    if (int layer = Layers::IndexOf(layerName); layer >= 0) SetLayerMask(mask, layer, enabled);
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
