#pragma once
#include "game/basics/hooks/session_hooks.h"

namespace Korvastel::KX::Campaign::ArenaBattle {

// In the result of an arena: its checkpoints before and after.
class ArenaBattleProgressResultComponent : public Object {
public:
    int32_t completedRooms = 0, currentCheckpoint = 0, newCheckpoint = 0;
};
class ArenaBattleProgressResultInitializer : public Object, public virtual Battle::IBattleSessionResultHandler {
public:
    int32_t currentCheckpoint = 0, checkpointRoomAmount = 0;
    void HandleResult(Battle::BattleSessionResult& result) override;
};

} // namespace Korvastel::KX::Campaign::ArenaBattle
