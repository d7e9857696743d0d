#include "game/combat/attack/player_attack.h"
#include "tests/game/combat/fight.h"

namespace Korvastel::KX::Battle {

TEST_F(Fight, ThePlayerAttacksTheNearestInSight) {
    auto& player = Character({}, CharacterFaction::Player);
    Character({2, 0}, CharacterFaction::Player);
    auto &hidden = Character({0, 4}), &seen = Character({6, 0});
    auto& stone = SceneObject::Create("Stone");
    stone.setLayer(Layers::IndexOf("Obstacle"));
    stone.transform().setPosition({0, 2});
    stone.Add<CircleCollider>();
    Korvastel::Test::Frames();
    DefaultPlayerTargetSource source(player);
    EXPECT_EQ(source.GetTarget(), &seen);
    EXPECT_TRUE(source.CanUseTarget(hidden)) << "whoever hides while he is attacked stays the target";
    seen.MakeUnTargetable();
    EXPECT_EQ(source.GetTarget(), &hidden) << "with nobody in sight";
}

} // namespace Korvastel::KX::Battle
