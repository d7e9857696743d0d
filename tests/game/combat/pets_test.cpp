#include "game/actors/actors/passport.h"
#include "game/combat/pets/pets.h"
#include "tests/game/battle/test_room.h"
#include "tests/game/combat/fight.h"

namespace Korvastel::KX::Battle {

TEST_F(Fight, APetGrowsWithItsOwnerAndCirclesHim) {
    AddItem("Circling", R"({"class":"CharacterPlaceOnOrbitModifierInfo","radius":2,"rotationSpeed":0})");
    Stats::StatUtils::Map().petBonusStats = {{Stat("Damage"), Stat("Luck")}};
    auto& owner = Character({5, 5}, CharacterFaction::Player);
    owner.setId("Hero");
    std::array pets{&Character({}, CharacterFaction::Player), &Character({}, CharacterFaction::Player)};
    for (auto* pet : pets) {
        ActorUtils::AddRuntimeComponent<CharacterPassportComponent>(*pet).ownerId = "Hero";
        Item<IActorModifier>("Circling").Apply(*pet);
    }
    auto& stats = ActorUtils::AddRuntimeComponent<PetStatComponent>(*pets[0]);
    stats.owner = &owner;
    stats.UpdateStats();
    Stats::StatUtils::IncreaseStatValue(owner.stats(), Stat("Damage"), 7);
    EXPECT_EQ(Stats::StatUtils::GetStatValue(pets[0]->stats(), Stat("Luck")),
              Stats::StatUtils::GetStatValue(owner.stats(), Stat("Damage")));

    owner.OnFixedUpdate();
    EXPECT_LT((pets[0]->transform().position() - Vector3(7, 5)).magnitude(), 0.01f);
    EXPECT_LT((pets[1]->transform().position() - Vector3(3, 5)).magnitude(), 0.01f);
    ActorUtils::Death(*pets[0]);
    owner.OnFixedUpdate();
    EXPECT_LT((pets[1]->transform().position() - Vector3(7, 5)).magnitude(), 0.01f) << "the others close up";
}

TEST(Pets, AGuestStaysForOneRoom) {
    auto& room = OpenRoom();
    Korvastel::Test::AddItem("Guest", R"({"class":"CharacterRoomPetModifierInfo","characterInfo":"Glowfly","minChance":1,"maxChance":1})");
    auto& owner = Spawn(room, "Thorn", {5, 5}, CharacterFaction::Player);
    DB::DBList::GetItem<IActorModifier>("Guest", true)->Apply(owner);
    auto& manager = *AppComponentRegistry::Get<CharacterManager>();
    for (int i = 0; i < 2; ++i) {
        room.InvokeRoomComponents<IRoomInitializer>("InitializeRoom", [&](IRoomInitializer& part) { part.InitializeRoom(room); });
        auto guests = manager.GetChildren(owner.id());
        ASSERT_EQ(guests.size(), 1u);
        EXPECT_EQ(guests[0]->faction(), CharacterFaction::Player);
        EXPECT_LT((guests[0]->transform().position() - owner.transform().position()).magnitude(), 1.1f);
        room.InvokeRoomComponents<IRoomInitializer>("ClearRoom", [&](IRoomInitializer& part) { part.ClearRoom(room); });
        Korvastel::Test::Frames();
        EXPECT_TRUE(manager.GetChildren(owner.id()).empty());
    }
}

} // namespace Korvastel::KX::Battle
