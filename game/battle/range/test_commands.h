#pragma once

// What developers do to a running battle. Without one they do nothing.
namespace Korvastel::KX::Battle::Test::BattleTestCommands {

void PlayerDeath();
void KillAllEnemies();

} // namespace Korvastel::KX::Battle::Test::BattleTestCommands
