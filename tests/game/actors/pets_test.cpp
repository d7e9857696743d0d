#include "game/actors/components/passport.h"
#include "game/actors/pets/pets.h"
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

    owner.OnUpdate();
    EXPECT_LT((pets[0]->transform().position() - Vector3(7, 5)).magnitude(), 0.01f);
    EXPECT_LT((pets[1]->transform().position() - Vector3(3, 5)).magnitude(), 0.01f);
    ActorUtils::Death(*pets[0]);
    owner.OnUpdate();
    EXPECT_LT((pets[1]->transform().position() - Vector3(7, 5)).magnitude(), 0.01f) << "the others close up";
}

} // namespace Korvastel::KX::Battle
