#pragma once
#include "engine/scene/transform.h"
#include "framework/core/pooling/object_pool.h"
#include "game/basics/kinds/projectile_info.h"
#include "game/characters/stats/stat_container.h"
#include "game/shots/projectiles/hit_data.h"

namespace Korvastel::KX::Battle {

// Everything that one shot is made from. It comes from a pool, belongs to whoever fills it, then to the shot, and goes back by itself.
class ProjectileLaunchData {
public:
    IProjectileSource* projectileSource = nullptr;
    Ref<Transform> point; // that it leaves from; may be none
    Vector3 position;
    Quaternion rotation;
    int32_t hitId = 0; // 0: the shot draws one
    AttackTypeInfo* attackType = nullptr;
    DamageTypeInfo* damageType = nullptr;
    Kept<IBattleActor> owner;
    CharacterFaction faction = CharacterFaction::Player;
    float radius = 0;      // of area attacks; shots have that of their template
    float startDelay = 0;  // seconds
    float maxDistance = 0; // 0 for no limit
    std::shared_ptr<Stats::StatContainer> statContainer = Make<Stats::StatContainer>(true); // the shot's own stats
    Components::ComponentStorage componentStorage;                                          // parts that the shot gets

    // Also what handles any hit: a shot calls it as one of its own.
    template<class T> void Add(const std::shared_ptr<T>& gameAction) {
        if constexpr (std::is_base_of_v<IHitHandler, T>) AddHitHandler(gameAction);
        else componentStorage.Add(gameAction, gameAction->priority());
    }
    void AddFilter(const std::shared_ptr<IHitFilter>& hitFilter) { componentStorage.Add(hitFilter, 0); }
    // All but the hit id. The other's parts stay.
    void CopyTo(ProjectileLaunchData& other) const;
    void Clear();
private:
    void AddHitHandler(const std::shared_ptr<IHitHandler>& handler);
};
using ProjectileLaunchRecord = Pooling::Pooled<ProjectileLaunchData>;

class ProjectileLaunchDataPool {
public:
    static ProjectileLaunchRecord Get();
    static void PrintStats();
};

// Changes a launch that has been filled, before the shot is made. Content items, objects read from JSON, parts of actors: lists hold
// all of them alike.
class IProjectileLaunchModifier : public virtual IGameMechanic {
public:
    virtual void Apply(ProjectileLaunchData& launchData) = 0;
};
using ProjectileLaunchModifiers = std::vector<std::shared_ptr<IProjectileLaunchModifier>>;

} // namespace Korvastel::KX::Battle
