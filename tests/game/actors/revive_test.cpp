#include "game/battle/spawn/spawn_request.h"
#include "game/run/revive/revive_offer.h"
#include "tests/game/combat/fight.h"

namespace Korvastel::KX::Battle {

class AskedOffer final : public BaseAppComponent, public virtual IReviveOffer {
public:
    std::vector<Callback<bool>> questions;
    void AskForRevive(const Callback<bool>& callback) override { questions.push_back(callback); }
};
KORVASTEL_TYPE(AskedOffer, "Tests") {}

TEST_F(Fight, ThePlayerIsAskedOnceWhetherHeGoesOn) {
    auto& offer = SceneObject::Create("Offer").Add<AskedOffer>();
    auto& player = Character({}, CharacterFaction::Player);
    CharacterSpawnProcess process{"Hero", Make<CharacterSpawnRequest>(), &player};
    MakeObject(R"({"name":"Steps","components":[{"class":"CharacterRegistration"}]})").Need<IBattleCharacterInitializer>().Init(process);

    ActorUtils::Death(player);
    ASSERT_EQ(offer.questions.size(), 1u);
    EXPECT_FALSE(ActorUtils::IsAliveActor(player));
    ActorUtils::Death(player);
    EXPECT_TRUE(player.isTargetable()) << "nothing is decided yet";
    offer.questions[0](true);
    EXPECT_TRUE(ActorUtils::IsAliveActor(player));
    auto& health = player.componentStorage().Need<HealthRuntimeComponent>();
    EXPECT_EQ(health.currentHealth, health.maxHealth());

    ActorUtils::Death(player);
    EXPECT_EQ(offer.questions.size(), 1u);
    EXPECT_FALSE(player.isTargetable());
}

} // namespace Korvastel::KX::Battle
