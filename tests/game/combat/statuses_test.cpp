#include "tests/game/combat/fight.h"

namespace Korvastel::KX::Battle {

TEST_F(Fight, FireHurtsInItsOwnRhythmUntilItIsOut) {
    auto& hero = Character({}, CharacterFaction::Player);
    auto& frog = Character({3, 0});
    Stats::StatUtils::IncreaseStatValue(hero.stats(), Stat("Strength"), 0.5f);
    Inflict("Fire", frog, hero);
    Seconds(0.5f);
    EXPECT_EQ(Health(frog), 93) << "50 x 1.5 x 0.1, rounded down";
    Inflict("Fire", frog, hero); // burns 2.5 seconds from here, at 0, 1 and 2 of the first
    Seconds(1.4f);
    EXPECT_EQ(Health(frog), 86);
    Seconds(3);
    EXPECT_EQ(Health(frog), 79);
}

TEST_F(Fight, TwoWhoBurnOneAnotherDontStayForEver) {
    auto& hero = Character({}, CharacterFaction::Player);
    auto& frog = Character({3, 0});
    std::weak_ptr<void> kept = frog.Share();
    Inflict("Fire", frog, hero);
    Inflict("Fire", hero, frog);
    hero.sceneObject().Destroy();
    frog.sceneObject().Destroy();
    Korvastel::Test::Frames(2);
    EXPECT_TRUE(kept.expired());
}

TEST_F(Fight, IceSlowsOnceHoweverOftenItIsApplied) {
    auto& hero = Character({}, CharacterFaction::Player);
    auto& frog = Character({3, 0});
    Inflict("Ice", frog, hero);
    EXPECT_EQ(Speed(frog), 100);
    Seconds(2);
    Stats::StatUtils::IncreaseStatValue(hero.stats(), Stat("Strength"), 1);
    Inflict("Ice", frog, hero);
    EXPECT_EQ(Speed(frog), 100) << "what the first one brought lasts as long as it does";
    Seconds(2.5f);
    EXPECT_EQ(Speed(frog), 100);
    Seconds(1);
    EXPECT_EQ(Speed(frog), 200);
    Inflict("Ice", frog, hero);
    EXPECT_EQ(Speed(frog), 50);
}

TEST_F(Fight, DeathEndsEveryStatusAndARevivedOneCanHaveThemAgain) {
    auto& hero = Character({}, CharacterFaction::Player);
    auto& frog = Character({3, 0});
    Inflict("Ice", frog, hero);
    frog.Death();
    EXPECT_EQ(Speed(frog), 200);
    frog.Revive();
    Inflict("Ice", frog, hero);
    EXPECT_EQ(Speed(frog), 100);
    Seconds(3.2f);
    EXPECT_EQ(Speed(frog), 200);
}

TEST_F(Fight, ACrackAddsToEveryBlow) {
    auto& hero = Character({}, CharacterFaction::Player);
    auto& frog = Character({3, 0});
    Inflict("Crack", frog, hero);
    IncomingDamageData blow;
    blow.initialValue = 5;
    ActorUtils::Damage(frog, blow);
    EXPECT_EQ(Health(frog), 94);
    Seconds(3.2f);
    ActorUtils::Damage(frog, blow);
    EXPECT_EQ(Health(frog), 89);
}

TEST_F(Fight, StatusesAreListedWhileTheyLastAndShowBelowTheirVictim) {
    Resources::AddFile("Ice@Template.template.json", R"({"name":"Frost"})");
    auto& frog = Character({3, 0});
    auto& listed = frog.componentStorage().Need<CharacterStatusManagerComponent>();
    int changes = 0;
    listed.changed().Add([&] { ++changes; });
    Inflict("Ice", frog, frog);
    ASSERT_EQ(listed.statuses().size(), 1u);
    EXPECT_TRUE(listed.HasActiveStatus(&Item<StatusInfo>("Ice")));
    EXPECT_TRUE(frog.sceneObject().FindBelow("Frost"));
    Seconds(3.1f);
    EXPECT_FALSE(listed.HasActiveStatus(&Item<StatusInfo>("Ice")));
    EXPECT_FALSE(frog.sceneObject().FindBelow("Frost"));
    EXPECT_EQ(changes, 2);
}

} // namespace Korvastel::KX::Battle
