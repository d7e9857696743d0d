#pragma once

// What developers do to a running battle. Without one they do nothing.
namespace Korvastel::KX::Battle::Test::BattleTestCommands {

void PlayerDeath();
void PlayerLevelUp();
void KillAllEnemies();
void NextWeapon(); // of those in the balance, each in its plainest form
void AddManyStats(); // twenty notices of greater damage, for the floating texts
void PrintPools(); // how many records of shots and stats wait in them, and how many were ever made

} // namespace Korvastel::KX::Battle::Test::BattleTestCommands
