#include "game/battle/session/running_battle.h"
#include "game/battle/session/battle_session.h"

namespace Korvastel::KX::Battle {

bool isBattleRunning() { return AppComponentRegistry::Get<BattleSession>(); }

} // namespace Korvastel::KX::Battle
