#include "game/basics/hooks/battle_start_params.h"
#include "game/basics/tools/battle_modifier.h"
#include "game/spawn/steps/game_mechanic_utils.h"
#include <gtest/gtest.h>

namespace Korvastel::KX {

TEST(GameMechanic, IsNamedByItsFirstKind) {
    struct StartModifier : Object, virtual Battle::IBattleStartParamsModifier {
        void Apply(Battle::BattleStartParams&) override {}
    };
    struct Both : StartModifier, virtual Battle::IBattleModifier {
        void Apply(Battle::BattleSession&) override {}
        using StartModifier::Apply;
    };
    EXPECT_EQ(GameMechanicUtils::GetMechanicType(Make<StartModifier>().get()), "BattleStartParamsModifier");
    EXPECT_EQ(GameMechanicUtils::GetMechanicType(Make<Both>().get()), "BattleModifier");
    EXPECT_EQ(GameMechanicUtils::GetMechanicType(Make<Object>().get()), "");
}

} // namespace Korvastel::KX
