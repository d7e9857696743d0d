#pragma once
#include "engine/scene/guard.h"
#include "game/actors/actors/damage_data.h"

namespace Korvastel::KX::Battle {

// A stat for each element of damage: fractions of the initial damage. The first entry of an element counts.
class DamageElementStatContainer {
public:
    struct ElementDamageStat {
        DamageTypeInfo* damageTypeInfo;
        Ref<Stats::IStatValue> stat;
    };
    void AddStat(DamageTypeInfo* type, Stats::IStatValue* stat) { _elementStats.push_back({type, stat}); }
    const ElementDamageStat* GetElementDamageStat(const DamageTypeInfo* type) const;
    float GetElementDamageValue(const DamageTypeInfo* type) const;
private:
    std::vector<ElementDamageStat> _elementStats;
};

class DamageElementPercentageResistance : public Object, public virtual IDamageReceiver {
public:
    DamageElementStatContainer statContainer;
    void HandleDamage(IncomingDamageData& damage) override;
};
class DamageElementPercentageVulnerability : public Object, public virtual IDamageReceiver {
public:
    DamageElementStatContainer statContainer;
    void HandleDamage(IncomingDamageData& damage) override;
};

class DodgeComponent : public ActorComponent, public virtual IDamageReceiver {
public:
    Event<> dodge;
    Ref<Stats::IStatValue> dodgeChanceStat;
    bool CheckDodge();
    void OnDodge() { GuardEach(dodge, this, "dodge"); }
    void HandleDamage(IncomingDamageData& damage) override;
};

// After a blow the player can't be hurt for a while.
class PlayerDamageFilter : public ActorComponent, public virtual IDamageFilter, public virtual IDamageReceiver {
public:
    float cooldown = 0.2f; // seconds
    bool CanApply(const IncomingDamageData& damage) override;
    void HandleDamage(IncomingDamageData& damage) override;
    static bool IgnoreFilter(const IncomingDamageData& damage) { return damage.attackType && damage.attackType->unrestricted; }
private:
    double _lastDamageAt = -1e9;
};

} // namespace Korvastel::KX::Battle
