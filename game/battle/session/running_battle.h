#pragma once

namespace Korvastel::KX::Battle {

// Whether a battle session is registered.
bool isBattleRunning();

} // namespace Korvastel::KX::Battle
