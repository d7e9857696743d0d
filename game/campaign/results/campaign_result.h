#pragma once
#include "game/basics/hooks/room_hooks.h"
#include "game/basics/hooks/session_hooks.h"
#include "game/battle/session/battle_session_result.h"

namespace Korvastel::KX::Campaign {

// Hears, as an app component, that a stage was completed for the first time.
class ICampaignStageCompleteHandler : public virtual Interface {
public:
    virtual void HandleComplete(const std::string& stageId) = 0;
};

// Takes the end of a battle back to the map: how far the player got, and what that opens.
class BattleResultCampaignHandler : public Object, public virtual Battle::Result::IBattleSessionResultTransactionHandler {
public:
    BattleResultCampaignHandler(std::string stageId, int32_t startRoomIndex);
    void HandleResult(Battle::BattleSessionResult& result, Transactions::AppTransaction& transaction) override;
private:
    std::string _stageId;
    int32_t _startRoomIndex; // rooms that lay behind the player at the start
    bool _wasCompleted;      // before the battle
};

// Reports each room's begin and end, for statistics.
class CampaignBattleProgressHandler : public Object,
                                      public virtual Battle::IRoomStartHandler,
                                      public virtual Battle::IBattleSessionResultHandler {
public:
    enum class RoomState { Started, Failed, Completed };
    // Hears of them, as an app component.
    class ICampaignRoomStateHandler : public virtual Interface {
    public:
        virtual void HandleRoomState(const std::string& stageId, int32_t roomIndex, const std::string& roomId, RoomState state) = 0;
    };

    std::string stageId;
    std::vector<std::string> rooms; // their ids, in the battle's order
    void RoomStart(Battle::BattleRoom& room) override;
    void HandleResult(Battle::BattleSessionResult& result) override;
private:
    void HandleRoomState(int32_t roomIndex, RoomState state);
};

} // namespace Korvastel::KX::Campaign
