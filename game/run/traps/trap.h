#pragma once
#include "game/actors/characters/character_info.h"
#include "game/actors/stats/stat_container.h"
#include "game/combat/hits/hit_helper.h"

namespace Korvastel::KX::Battle {

// Stats of a kind of trap. Those that the room's enemies have replace them.
class TrapInfo : public DB::DBItem {
public:
    std::vector<Characters::CharacterBaseStat> baseStats;
};

// A part of a room that hurts, on the side of its enemies.
class TrapBaseDamageComponent : public Component, public virtual IBattleActor {
public:
    TrapInfo* trapInfo = nullptr;
    AttackTypeInfo* attackTypeInfo = nullptr;
    DamageTypeInfo* damageTypeInfo = nullptr;

    const std::string& id() const override { return _id; }
    void setId(std::string id) { _id = std::move(id); }
    SceneObject& sceneObject() const override { return Component::sceneObject(); }
    Transform& transform() const override { return Component::transform(); }
    Components::ComponentStorage& componentStorage() override { return _componentStorage; }
    Stats::StatContainer& stats() override { return *_stats; }
    CharacterFaction faction() const override { return CharacterFaction::Opponent; }

    void InitStats(const Stats::IStatContainer& statContainer);
    int32_t CalculateDamage();
    void OnCreate() override;
protected:
    bool IgnoreHit(IBattleActor& actor) const;
    void ReleaseHit(IBattleActor& actor);
private:
    std::string _id;
    Components::ComponentStorage _componentStorage;
    std::shared_ptr<Stats::StatContainer> _stats = Make<Stats::StatContainer>();
    HitHelper _hitHelper;
    int32_t _hitId = 0; // of all traps of its kind: a victim's pause between two hits counts for all of them
};

} // namespace Korvastel::KX::Battle
