#pragma once
#include "game/campaign/arena/arena_pools.h"

// Arenas in which every level has a room of its own. No battle of the game uses them so far.
namespace Korvastel::KX::Campaign::ArenaBattle {

class EndlessRoomProvider : public Object, public virtual Battle::IBattleRoomProvider {
public:
    bool hasMoreRooms() const override { return true; }
    int32_t currentRoomIndex() const override { return _level - 1; }
    std::shared_ptr<Battle::BattleRoomStartParams> GetNextRoom() override;
protected:
    EndlessRoomProvider(int32_t seed, int32_t startRoomIndex) : _random(seed), _level(startRoomIndex) {}
    virtual std::shared_ptr<Battle::BattleRoomStartParams> CreateRoom(int32_t level) = 0;
    SeededRandom _random;
private:
    int32_t _level;
};

// With the arena's balance.
class ArenaRoomProvider : public EndlessRoomProvider {
public:
    ArenaRoomProvider(int32_t seed, int32_t startRoomIndex, std::shared_ptr<IRoomPool> roomPool,
                      std::shared_ptr<Battle::Arena::IStatPool> statPool, std::shared_ptr<Battle::Arena::IDropPool> dropPool,
                      std::shared_ptr<Battle::Arena::ISpawnValuePool> spawnValuePool)
        : EndlessRoomProvider(seed, startRoomIndex), _roomPool(std::move(roomPool)), _statPool(std::move(statPool)),
          _dropPool(std::move(dropPool)), _spawnValuePool(std::move(spawnValuePool)) {}
protected:
    std::shared_ptr<Battle::BattleRoomStartParams> CreateRoom(int32_t level) override;
private:
    std::shared_ptr<IRoomPool> _roomPool;
    std::shared_ptr<Battle::Arena::IStatPool> _statPool;
    std::shared_ptr<Battle::Arena::IDropPool> _dropPool;
    std::shared_ptr<Battle::Arena::ISpawnValuePool> _spawnValuePool;
};

// For developers: every room with enemies, and these in waves.
class ArenaTestRoomProvider : public EndlessRoomProvider {
public:
    explicit ArenaTestRoomProvider(int32_t seed);
protected:
    std::shared_ptr<Battle::BattleRoomStartParams> CreateRoom(int32_t level) override;
private:
    std::vector<Battle::DefaultBattleRoomInfo*> _rooms;
};

} // namespace Korvastel::KX::Campaign::ArenaBattle
