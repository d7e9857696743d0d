#pragma once
#include "game/actors/actors/character_controller.h"
#include "game/basics/hooks/battle_start_params.h"
#include "game/range/test_battle_settings.h"

namespace Korvastel::KX::Battle::Test {

// Throws for a weapon that isn't there.
std::shared_ptr<BattleStartParams> CreateStartParams(const TestBattleSettings& settings);
// Into the hands of a player who fights already. Throws as well.
void GiveWeapon(BattleCharacterController& player, const TestWeaponData& data);
std::shared_ptr<BattleRoomStartParams> CreateRoomStartParams(const TestBattleSettings& settings, int32_t seed);

} // namespace Korvastel::KX::Battle::Test
