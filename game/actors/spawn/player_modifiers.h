#pragma once
#include "game/actors/spawn/spawn_request.h"
#include "game/combat/attack/attack_launch.h"

namespace Korvastel::KX::Battle {

namespace Perks {
class IPerkInfo;
}

// Gives the player, when he appears, what he has gained outside of the battle.
class BattlePlayerModifierInitializer : public Object, public virtual IBattleCharacterInitializer {
public:
    void Add(std::shared_ptr<IActorModifier> modifier) { _actorModifiers.push_back(std::move(modifier)); }
    void Add(std::shared_ptr<Perks::IPerkInfo> perkInfo); // offered less often from then on
    void Add(std::shared_ptr<IAttackLaunchModifier> modifier);
    void Add(std::shared_ptr<IProjectileLaunchModifier> modifier);
    void Init(CharacterSpawnProcess& process) override;
private:
    std::vector<std::shared_ptr<IActorModifier>> _actorModifiers;
};

} // namespace Korvastel::KX::Battle
