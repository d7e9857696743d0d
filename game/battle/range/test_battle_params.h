#pragma once
#include "game/battle/range/test_battle_settings.h"
#include "game/battle/session/battle_start_params.h"

namespace Korvastel::KX::Battle::Test {

// Throws for a weapon that isn't there.
std::shared_ptr<BattleStartParams> CreateStartParams(const TestBattleSettings& settings);
std::shared_ptr<BattleRoomStartParams> CreateRoomStartParams(const TestBattleSettings& settings, int32_t seed);

} // namespace Korvastel::KX::Battle::Test
