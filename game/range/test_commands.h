#pragma once

// What developers do to a running battle. Without one they do nothing.
namespace Korvastel::KX::Battle::Test::BattleTestCommands {

void PlayerDeath();
void PlayerLevelUp();
void KillAllEnemies();
void AddManyStats(); // twenty notices of greater damage, for the floating texts

} // namespace Korvastel::KX::Battle::Test::BattleTestCommands
