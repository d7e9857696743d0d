#include "game/actors/actors/actor_utils.h"
#include "game/basics/tools/behaviour_duration.h"
#include "game/characters/stats/stat_modifier_params.h"

// Stats that rise for some seconds after a hit or a kill.
namespace Korvastel::KX::Battle {

class IncreaseStatOnHitModiferInfo : public DB::DBItem, public virtual IActorModifier {
public:
    float duration = 0; // seconds
    Stats::StatInfo* statInfo = nullptr;
    float modifierValue = 0;
    Stats::StatModifierOrder modifierOrder = Stats::StatModifierOrder::Plane;
    void Apply(IBattleActor& actor) override;
};

// Further hits extend it.
class IncreaseStatOnHitComponent : public ActorComponent, public virtual IDamageReceiver, public virtual IUpdatable {
public:
    explicit IncreaseStatOnHitComponent(const IncreaseStatOnHitModiferInfo& info)
        : _info(info), _statModifier(Make<Stats::ConstantStatModifier>(info.modifierValue)) {}
    void HandleDamage(IncomingDamageData& damage) override {
        if (damage.ignore()) return;
        if (!std::exchange(_isActive, true)) actor()->stats().AddModifier(_info.statInfo, _statModifier, _info.modifierOrder);
        _duration.Restart(_info.duration);
    }
    void Update() override {
        if (!_isActive || _duration.isActive()) return;
        actor()->stats().RemoveModifier(_info.statInfo, _statModifier.get());
        _isActive = false;
    }
private:
    const IncreaseStatOnHitModiferInfo& _info;
    std::shared_ptr<Stats::IStatModifier> _statModifier;
    BehaviourDuration _duration;
    bool _isActive = false;
};
void IncreaseStatOnHitModiferInfo::Apply(IBattleActor& actor) {
    ActorUtils::AddRuntimeComponent<IncreaseStatOnHitComponent>(actor, *this);
}

class TemporaryStatIncreaseOnKillModifierInfo : public DB::DBItem, public virtual IActorModifier {
public:
    int32_t countLimit = 10;
    float duration = 10; // seconds
    std::vector<Stats::SerializedStatModifierParams> statModifiers; // for one kill
    void Apply(IBattleActor& actor) override;
};

// Each kill adds to the stats and restarts their time.
class TemporaryStatIncreaseOnKillComponent : public ActorComponent, public virtual IActorDeathHandler, public virtual IUpdatable {
public:
    explicit TemporaryStatIncreaseOnKillComponent(const TemporaryStatIncreaseOnKillModifierInfo& info) : _info(info) {
        for (size_t i = 0; i < info.statModifiers.size(); ++i) _statModifiers.push_back(Make<Stats::DynamicStatModifier>());
    }
    void HandleActorDeath(IBattleActor& dead) override {
        if (dead.faction() != actor()->faction()) Increase();
    }
    void Update() override {
        if (!_isActivated || _duration.isActive()) return;
        _isActivated = false;
        _currentCount = 0;
        ForEachStat([this](auto& params, auto& modifier) {
            modifier->setValue(0);
            actor()->stats().RemoveModifier(params.statInfo(), modifier.get());
        });
    }
private:
    void Increase() {
        _currentCount = std::min(_currentCount + 1, _info.countLimit);
        _duration.Restart(_info.duration);
        bool wasActivated = std::exchange(_isActivated, true);
        ForEachStat([&](auto& params, auto& modifier) {
            modifier->setValue(params.value * static_cast<float>(_currentCount));
            if (!wasActivated) actor()->stats().AddModifier(params.statInfo(), modifier, params.order);
        });
    }
    template<class F> void ForEachStat(F&& change) {
        for (size_t i = 0; i < _statModifiers.size(); ++i) change(_info.statModifiers[i], _statModifiers[i]);
    }
    const TemporaryStatIncreaseOnKillModifierInfo& _info;
    std::vector<std::shared_ptr<Stats::DynamicStatModifier>> _statModifiers; // of each stat
    int32_t _currentCount = 0;
    bool _isActivated = false;
    BehaviourDuration _duration;
};
void TemporaryStatIncreaseOnKillModifierInfo::Apply(IBattleActor& actor) {
    ActorUtils::AddRuntimeComponent<TemporaryStatIncreaseOnKillComponent>(actor, *this);
}

KORVASTEL_TYPE(IncreaseStatOnHitModiferInfo, "Korvastel.KX") {
    type.Field("duration", &IncreaseStatOnHitModiferInfo::duration);
    type.Field("statInfo", &IncreaseStatOnHitModiferInfo::statInfo).NotNull();
    type.Field("modifierValue", &IncreaseStatOnHitModiferInfo::modifierValue);
    type.Field("modifierOrder", &IncreaseStatOnHitModiferInfo::modifierOrder);
}
KORVASTEL_TYPE(TemporaryStatIncreaseOnKillModifierInfo, "Korvastel.KX") {
    type.Field("countLimit", &TemporaryStatIncreaseOnKillModifierInfo::countLimit);
    type.Field("duration", &TemporaryStatIncreaseOnKillModifierInfo::duration);
    type.Field("statModifiers", &TemporaryStatIncreaseOnKillModifierInfo::statModifiers).NotEmpty();
}

} // namespace Korvastel::KX::Battle
