#pragma once
#include "game/basics/hooks/room_hooks.h"

namespace Korvastel::KX::Battle {

// The choices that the player's stats give him before the first room.
class BattleStartPerkApplierComponent : public Object, public virtual IRoomInitializer {
public:
    void InitializeRoom(BattleRoom& room) override;
private:
    bool _done = false;
};

} // namespace Korvastel::KX::Battle
