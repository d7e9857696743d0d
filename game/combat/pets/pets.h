#pragma once
#include "game/actors/actors/actor_hooks.h"
#include "game/basics/hooks/room_hooks.h"
#include "game/characters/setup/character_setup.h"

// Characters that fight at the side of their owner.
namespace Korvastel::KX::Battle {

class BattleCharacterController;

namespace PetUtils {
void InitPosition(IBattleActor& pet, const IBattleActor& owner); // a step away from him
void DestroyPet(BattleCharacterController* pet, bool immediate);
std::shared_ptr<ICharacterSetup> CreateSetup(CharacterInfo& petInfo); // with what his kind has by nature
} // namespace PetUtils

// Comes with the player's first room and stays to the end. A part of the session.
class ConstantPetBattleInitializer : public Object, public virtual IRoomInitializer {
public:
    explicit ConstantPetBattleInitializer(std::shared_ptr<ICharacterSetup> setup) : characterSetup(std::move(setup)) {}
    std::shared_ptr<ICharacterSetup> characterSetup;
    void InitializeRoom(BattleRoom& room) override;
private:
    bool _isInitialized = false;
};

// In each room he begins beside his owner.
class PetComponent : public ActorComponent, public virtual IRoomInitializer {
public:
    Ref<IBattleActor> owner;
    void InitializeRoom(BattleRoom& room) override;
};

// He grows with his owner, for the rest of the battle.
class PetStatComponent : public ActorComponent {
public:
    Ref<IBattleActor> owner;
    void UpdateStats();
};

// Both are parts of an owner. Luck raises the chances from the lower to the upper bound.
class RoomStartSpawnPetComponent : public ActorComponent, public virtual IRoomInitializer {
public:
    float minChance = 0, maxChance = 0;
    std::shared_ptr<ICharacterSetup> characterSetup;
    void InitializeRoom(BattleRoom& room) override;
    void ClearRoom(BattleRoom& room) override;
private:
    Ref<BattleCharacterController> _pet;
};
class DoublePetInRoom : public ActorComponent, public virtual IRoomInitializer {
public:
    float minChance = 0, maxChance = 0;
    void InitializeRoom(BattleRoom& room) override;
    void ClearRoom(BattleRoom& room) override;
private:
    std::vector<Ref<BattleCharacterController>> _pets;
};

} // namespace Korvastel::KX::Battle
