#pragma once
#include "engine/physics/body.h"
#include "game/combat/hits/hit_helper.h"

namespace Korvastel::KX::Battle::HitUtils {

IBattleActor* GetHitCharacter(SceneObject* sceneObject);
HelperHitData CreateHelperHitData(Vector2 from, Vector2 direction, const CastHit& hit);
void Init(HitData& data, const Contact& contact);
void Init(HitData& data, const HelperHitData& hit);

} // namespace Korvastel::KX::Battle::HitUtils
