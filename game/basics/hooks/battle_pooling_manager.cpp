#include "game/basics/hooks/battle_pooling_manager.h"
#include "framework/content/database/db_utils.h"

namespace Korvastel::KX::Battle {

void BattlePoolingManager::OnCreate() { _pools.emplace(SceneObject::Create("_Pools", &sceneObject())); }

SceneObject& BattlePoolingManager::SpawnTemplate(SceneObject& source, SceneObject* parent) {
    return _pools->PoolClone(source, parent ? parent : &sceneObject(), true);
}
SceneObject* BattlePoolingManager::SpawnTemplate(DB::IDBItem& item, const std::string& key, SceneObject* parent) {
    auto [known, isNew] = _templates.try_emplace({&item, key}, nullptr);
    if (isNew) known->second = DB::DBUtils::Load<SceneObject>(&item, key);
    return known->second ? &SpawnTemplate(*known->second, parent) : nullptr;
}

KORVASTEL_TYPE(BattlePoolingManager, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
