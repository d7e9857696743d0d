#pragma once
#include "game/actors/actors/actor_hooks.h"
#include "game/basics/kinds/status_info.h"
#include "game/basics/tools/behaviour_duration.h"

namespace Korvastel::KX::Battle {

using Statuses::StatusInfo;

// What a character is under, as screens show it. Perks list statuses of their own. Seconds.
class ICharacterStatus : public virtual Interface {
public:
    virtual StatusInfo* statusInfo() const = 0;
    virtual bool isActive() const = 0;
    virtual float duration() const = 0; // 0: it has no end of its own
    virtual float timeLeft() const = 0;
    virtual bool positive() const = 0;
};

// A status that hits and perks inflict for some time.
class CustomStatusInfo : public StatusInfo {
public:
    float duration = 0; // seconds
    std::string componentTypeName; // of the BaseStatusComponent that the victim gets
    const TypeInfo& GetComponentType() const;
    // What one application carries: made from the stats that its owner has now.
    virtual ObjectPtr CreateStatusData(IBattleActor* owner) = 0;
protected:
    float GetEffectMultiplier(IBattleActor* owner) const; // by which he strengthens it; 1 for nobody
};

// One kind of status on one character. It comes with the first application and stays; each further one starts its time anew.
class BaseStatusComponent : public ActorComponent, public virtual IUpdatable, public virtual IDeathHandler {
public:
    StatusInfo* statusInfo = nullptr;
    float length = 0; // of this application; seconds
    bool isActive() const { return _duration.isActive(); }
    float timeLeft() const { return _duration.left(); }

    void Initialize(const ObjectPtr& statusData);
    void Restart();
    void Activate();
    void Deactivate();
    void AddEffect();
    void RemoveEffect();
    void Update() override;
    void Death() override;
protected:
    virtual void OnInitialize(const ObjectPtr& /*statusData*/) {} // also while it runs
    virtual void OnUpdate() {}
    virtual void OnActivate() {}
    virtual void OnDeactivate() {} // also when it isn't active
private:
    BehaviourDuration _duration;
    bool _wasActive = false;
    Ref<SceneObject> _effectSceneObject;
};

} // namespace Korvastel::KX::Battle
