#pragma once
#include "engine/scene/component.h"
#include "game/actors/actors/battle_actor.h"
#include "game/characters/stats/stat_container.h"

namespace Korvastel::KX::Battle {

// The base of actors that lie on the root of their object.
class SceneActor : public Component, public virtual IBattleActor {
public:
    const std::string& id() const override { return _id; }
    void setId(std::string id) { _id = std::move(id); }
    SceneObject& sceneObject() const override { return Component::sceneObject(); }
    Transform& transform() const override { return Component::transform(); }
    Components::ComponentStorage& componentStorage() override { return _componentStorage; }
    Stats::StatContainer& stats() override { return *_stats; }
private:
    std::string _id;
    std::shared_ptr<Stats::StatContainer> _stats = Make<Stats::StatContainer>(true);
    Components::ComponentStorage _componentStorage;
};

} // namespace Korvastel::KX::Battle
