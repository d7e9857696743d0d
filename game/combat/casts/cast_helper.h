#pragma once
#include "game/combat/hits/hit_helper.h"
#include "game/combat/projectiles/projectile.h"

namespace Korvastel::KX::Battle {

// What an area attack has inside: its parts, and how it finds and hits. It serves one after another.
class CastHelper {
public:
    const std::string& id() const { return _id; }
    CharacterFaction faction() const { return _faction; }
    Components::ComponentStorage& componentStorage() { return _componentStorage; }
    Stats::StatContainer& statContainer() { return *_statContainer; }
    const std::vector<HelperHitData>& hits() const { return _hits; } // of the last pass

    void Initialize(ProjectileSpawnProcess& spawnProcess);
    void Clear();
    void FindHits(Vector2 from, Vector2 direction, float distance, float radius);
    void Hit(IProjectile& cast, const HelperHitData& hit);
    void Destroy(IProjectile& cast);
private:
    std::string _id;
    Kept<IBattleActor> _owner;
    CharacterFaction _faction = CharacterFaction::Player;
    Components::ComponentStorage _componentStorage;
    std::shared_ptr<Stats::StatContainer> _statContainer = Make<Stats::StatContainer>(true);
    HitFilters _initialHitFilters; // that came with the launch
    int32_t _hitId = 0;
    std::vector<HelperHitData> _hits;
};

} // namespace Korvastel::KX::Battle
