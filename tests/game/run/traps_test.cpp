#include "game/run/traps/trap.h"
#include "tests/game/combat/fight.h"

namespace Korvastel::KX::Battle {

namespace {

class TrapItems : public Fight {
protected:
    TrapItems() {
        AddItem("Spikes", R"({"class":"TrapInfo","baseStats":[{"statInfo":"Damage","value":5},{"statInfo":"Speed","value":7}]})");
        AddItem("Thorn", R"({"class":"ProjectileInfo"})");
        Resources::AddFile("Thorn@Template.template.json", R"({"name":"Thorn","components":[{"class":"RaycastProjectile","radius":0.1}]})");
    }
};

class Traps : public TrapItems {
protected:
    static TrapBaseDamageComponent& Make(const char* json, float roomDamage) {
        auto& trap = *MakeObject(json).Get<TrapBaseDamageComponent>();
        Stats::StatContainer room;
        room.AddModifier(Stat("Damage"), roomDamage, Stats::StatModifierOrder::Plane);
        trap.InitStats(room);
        return trap;
    }
    static constexpr const char* spikes = R"({"name":"Spikes","components":[
        {"class":"TrapCollisionDamageComponent","trapInfo":"Spikes","attackTypeInfo":"Touch"},
        {"class":"CircleCollider","radius":1,"trigger":true},
        {"class":"TrapTrigger","damageMessages":[".:TrapCollisionDamageComponent.DoDamage"]}]})";
};

} // namespace

TEST_F(Traps, HitAsHardAsTheRoomsEnemies) {
    auto& trap = Make(spikes, 12.7f);
    EXPECT_EQ(trap.CalculateDamage(), 12);
    EXPECT_EQ(Stats::StatUtils::GetStatValue(trap.stats(), Stat("Speed")), 7);
}

TEST_F(Traps, OfOneKindHurtThePlayerTogetherAndNeverTheirOwnSide) {
    auto& hero = Character({0, 0}, CharacterFaction::Player);
    auto& enemy = Character({0.5f, 0});
    Make(spikes, 10);
    Make(spikes, 10);
    Seconds(0.3f);
    EXPECT_EQ(Health(hero), 90);
    EXPECT_EQ(Health(enemy), 100);
    Seconds(0.4f); // the attack's pause is half a second
    EXPECT_EQ(Health(hero), 80);
}

TEST_F(Traps, ShootFromAllTheirPointsInABeat) {
    Make(R"({"name":"Spitter","components":[
        {"class":"TrapProjectileDamageComponent","trapInfo":"Spikes","attackTypeInfo":"Touch","projectileInfo":"Thorn","points":["./A","./B"]},
        {"class":"TrapController"},
        {"class":"TrapTimerActivation","startDelay":0.5,"duration":0.5,"cooldown":1,"traps":["."]},
        {"class":"StartMessage","startMessages":[".:TrapTimerActivation.Restart"]},
        {"class":"EventTranslator","event":".:TrapController.activation","messages":[".:TrapProjectileDamageComponent.Launch"]}],
        "children":[{"name":"A"},{"name":"B","position":[1,0,0]}]})", 10);
    size_t shots = 0;
    projectiles->projectileSpawn.Add([&shots](IProjectile&) { ++shots; });
    Seconds(0.4f);
    EXPECT_EQ(shots, 0u);
    Seconds(0.2f);
    EXPECT_EQ(shots, 2u);
    Seconds(1.6f);
    EXPECT_EQ(shots, 4u);
}

} // namespace Korvastel::KX::Battle
