#include "engine/content/tree.h"
#include "game/battle/session/battle_room.h"
#include "game/combat/obstacles/battle_obstacle.h"
#include "tests/game/combat/fight.h"

namespace Korvastel::KX::Battle {

TEST_F(Fight, AnObstacleBreaksAfterAsManyHitsAsItHasHealth) {
    AddItem("Jar", R"({"class":"ObstacleInfo","baseStats":[{"statInfo":"Health","value":2}]})");
    Resources::AddFile("Shards.template.json", R"({"name":"Shards"})");
    MakeObject(
        R"({"name":"Obstacles","components":[{"class":"ObstacleManager"},{"class":"BattleObstacleInitializer"},{"class":"ObstacleStatInitializer"},
        {"class":"ObstacleHealthInitializer"},{"class":"ObstacleHitInitializer"},{"class":"ObstacleDeathInitializer","_defaultDeathEffectTemplate":"Shards"},
        {"class":"ObstacleSelfComponentInitializer"},{"class":"CharacterDeathEffectInitializer","deathLength":0.1,"destroyDelay":0.3}]})");
    Ref jar(&MakeObject(R"({"name":"Jar","components":[{"class":"DBResource","itemReference":"Jar"},{"class":"CircleCollider"}]})"));
    auto& room = SceneObject::Create("Room").Add<BattleRoom>();
    room.SetStartParams(Make<BattleRoomStartParams>());
    AppComponentRegistry::Get<ObstacleManager>()->InitializeRoom(room);

    auto& obstacle = jar->Need<BattleObstacleController>();
    EXPECT_EQ(obstacle.id(), "Obstacle_0");
    IncomingDamageData blow;
    blow.initialValue = 1000;
    auto& health = obstacle.componentStorage().Need<HealthRuntimeComponent>();
    ActorUtils::Damage(obstacle, blow);
    ActorUtils::Damage(obstacle, blow);
    EXPECT_EQ(health.currentHealth, 1) << "one point a hit, and a rest after each";
    Korvastel::Test::Frames(15);
    ActorUtils::Damage(obstacle, blow);
    EXPECT_EQ(health.currentHealth, 0);
    Korvastel::Test::Frames(20);
    EXPECT_FALSE(jar);
}

} // namespace Korvastel::KX::Battle
