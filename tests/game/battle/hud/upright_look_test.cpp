#include "framework/core/maths/math_utils.h"
#include "game/battle/session/battle_session.h"
#include "tests/game/battle/test_room.h"

namespace Korvastel::KX::Battle {

TEST(UprightLook, OfTheOldStumpFollowsThePlayer) {
    auto& room = OpenRoom();
    auto& player = Spawn(room, "Thorn", {2, 3}, CharacterFaction::Player);
    SceneObject::Create("Battle").Add<BattleSession>().playerController = &player;
    auto& stump = Spawn(room, "Stump", {5.5f, 12}, CharacterFaction::Opponent);
    auto turnTo = [&](Vector2 place) {
        player.transform().setPosition(place);
        stump.transform().setRotation(Quaternion::Euler({0, 0, 90})); // as he aims somewhere else
        Korvastel::Test::Frames();
        return Korvastel::Utils::MathUtils::NormalizeAngle(stump.sceneObject().FindBelow("Turn")->transform().localEuler().y);
    };
    float left = turnTo({1, 12}), right = turnTo({10, 12}), ahead = turnTo({5.5f, 2});
    EXPECT_NEAR(left, 60, 2);
    EXPECT_NEAR(right, -60, 2);
    EXPECT_NEAR(ahead, 0, 2);
}

} // namespace Korvastel::KX::Battle
