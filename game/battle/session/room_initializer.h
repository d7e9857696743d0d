#pragma once
#include "game/battle/session/battle_room.h"

namespace Korvastel::KX::Battle {

// Loads rooms and brings them to life.
class BattleRoomInitializer : public BaseAppComponent {
public:
    // Calls back with whether there is such a room.
    void LoadRoom(std::shared_ptr<BattleRoomStartParams> roomParams, const Callback<bool>& callback);
    void InitializeRoom(std::shared_ptr<BattleRoomStartParams> roomParams);
    BattleRoom& CreateRoom(BattleSession& session, std::shared_ptr<BattleRoomStartParams> roomParams);
    void ClearCurrentRoom();
};

} // namespace Korvastel::KX::Battle
