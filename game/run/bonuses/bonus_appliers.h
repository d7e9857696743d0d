#pragma once
#include "game/battle/balance/bonus_items.h"

namespace Korvastel::KX::Battle {

class BattleSession;

namespace SessionBonusUtils {
// Gives a bonus to the player, for this battle.
void Apply(BattleSession& session, ISessionBonusItem& item);
} // namespace SessionBonusUtils

} // namespace Korvastel::KX::Battle
