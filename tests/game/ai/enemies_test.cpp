#include "engine/math/random.h"
#include "framework/content/database/db_list.h"
#include "game/actors/actors/character_manager.h"
#include "game/actors/arena/collision_manager.h"
#include "game/actors/components/health.h"
#include "game/battle/rooms/battle_room.h"
#include "game/battle/waves/battle_spawn.h"
#include "tests/support/scene_test.h"

namespace Korvastel::KX::Battle {

namespace {

BattleCharacterController& Spawn(BattleRoom& room, Characters::CharacterInfo& info, Vector2 place, CharacterFaction faction) {
    auto request = Make<CharacterSpawnRequest>();
    request->characterSetup = Make<Characters::CompleteCharacter>(&info);
    request->category = CharacterCategory::Enemy;
    request->faction = faction;
    request->spawnPoint = place;
    BattleSpawnUtils::InitializeStats(*request, Stats::StatContainer());
    bool acts = faction == CharacterFaction::Opponent;
    auto* character = acts ? BattleSpawn::SpawnActing(request, room.sceneObject())
                           : AppComponentRegistry::Get<BattleSpawn>()->SpawnCharacter(request, room.sceneObject());
    if (!character) throw std::runtime_error("There is no " + info.name());
    return *character;
}

// Whether it hurts somebody who just stands there.
bool Hurts(Characters::CharacterInfo& info) {
    SceneObject::Copy(*Resources::Load<SceneObject>("Battle/Modules/BattleServices@Template"));
    auto& room = SceneObject::Create("Room").Add<BattleRoom>();
    auto params = Make<BattleRoomStartParams>();
    params->roomSize = {11, 17};
    room.SetStartParams(params);
    AppComponentRegistry::Get<CollisionManager>()->InitializeRoom(room);
    auto& victim = Spawn(room, *DB::DBList::GetItem<Characters::CharacterInfo>("Thorn"), {5.5f, 3}, CharacterFaction::Player);
    Spawn(room, info, {5.5f, 9}, CharacterFaction::Opponent);
    auto& health = victim.componentStorage().Need<HealthRuntimeComponent>();
    for (int second = 0; second < 30 && health.currentHealth == health.maxHealth(); ++second) Korvastel::Test::Frames(50);
    return health.currentHealth < health.maxHealth();
}

} // namespace

TEST(Enemies, AllFindAWayToHurt) {
    Korvastel::Test::OpenContent();
    std::vector<std::string> names;
    for (auto* info : DB::DBList::GetItems<Characters::CharacterInfo>())
        if (info->characterGroupInfo && info->characterGroupInfo->name() == "NightCreatures") names.push_back(info->name());
    EXPECT_GT(names.size(), 12u);
    for (auto& name : names) {
        ResetProcessState();
        Korvastel::Test::OpenContent();
        Random::Seed(1);
        EXPECT_TRUE(Hurts(*DB::DBList::GetItem<Characters::CharacterInfo>(name))) << name;
    }
}

} // namespace Korvastel::KX::Battle
