#pragma once
#include "game/shots/projectiles/hit_data.h"
#include "game/shots/projectiles/projectile_launch.h"

// How hit handlers get to what hits: items make them, for shots and for everything else alike.
namespace Korvastel::KX::Battle {

// What the parts of a hit are added to: a body that hurts whom it touches, a trap.
class HitInitData {
public:
    Ref<IBattleActor> owner;
    Components::ComponentStorage* componentStorage = nullptr;
    void AddFilter(const std::shared_ptr<IHitFilter>& filter) { componentStorage->Add(filter, 0); }
    void Add(const std::shared_ptr<IHitHandler>& handler) { componentStorage->Add(handler, handler->priority()); }
};

class IHitInitModifier : public virtual IGameMechanic {
public:
    virtual void Apply(HitInitData& initData) = 0;
};
class IHitHandlerFactory : public virtual Interface {
public:
    virtual std::shared_ptr<IHitHandler> CreateHandler(IBattleActor* owner) = 0;
};

// The base of items that make one handler. Those that add something else override both Apply.
class HitModifierInfo : public DB::DBItem,
                        public virtual IHitInitModifier,
                        public virtual IProjectileLaunchModifier,
                        public virtual IHitHandlerFactory {
public:
    void Apply(HitInitData& initData) override;
    void Apply(ProjectileLaunchData& launchData) override;
};

} // namespace Korvastel::KX::Battle
