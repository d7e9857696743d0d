#pragma once
#include "game/basics/hooks/session_hooks.h"

namespace Korvastel::KX::Campaign {

// In the result of a battle with a fixed number of rooms: how many the player got through.
class DefaultBattleProgressResultComponent : public Object {
public:
    int32_t completedRooms = 0, totalRooms = 0;
};
class DefaultBattleProgressResultInitializer : public Object, public virtual Battle::IBattleSessionResultHandler {
public:
    explicit DefaultBattleProgressResultInitializer(int32_t rooms) : totalRooms(rooms) {}
    int32_t totalRooms;
    void HandleResult(Battle::BattleSessionResult& result) override;
};

} // namespace Korvastel::KX::Campaign
