#include "game/range/test_battle_settings.h"
#include "game/actors/actors/battle_actor.h"
#include "game/run/perks/perk.h"
#include "game/shots/attack/attack_launch.h"

namespace Korvastel::KX::Battle::Test {

KORVASTEL_TYPE(TestWeaponData, "Korvastel.KX") {
    type.Field("weaponId", &TestWeaponData::weaponId).NotEmpty();
    type.Field("rarityInfo", &TestWeaponData::rarityInfo);
    type.Field("modifiers", &TestWeaponData::modifiers);
}
KORVASTEL_TYPE(TestBattleSettings, "Korvastel.KX") {
    type.Field("seed", &TestBattleSettings::seed);
    type.Field("randomSeed", &TestBattleSettings::randomSeed);
    type.Field("roomInfo", &TestBattleSettings::roomInfo);
    type.Field("characterInfo", &TestBattleSettings::characterInfo).NotNull();
    type.Field("weaponData", &TestBattleSettings::weaponData);
    type.Field("parts", &TestBattleSettings::parts);
    type.Field("perks", &TestBattleSettings::perks);
    type.Field("pets", &TestBattleSettings::pets);
    type.Field("characterModifiers", &TestBattleSettings::characterModifiers);
    type.Field("projectileModifiers", &TestBattleSettings::projectileModifiers);
    type.Field("attackModifiers", &TestBattleSettings::attackModifiers);
    type.Field("enemyStats", &TestBattleSettings::enemyStats);
    type.Field("coinsDropCount", &TestBattleSettings::coinsDropCount);
    type.Field("coinsDropValue", &TestBattleSettings::coinsDropValue);
    type.Field("expDropCount", &TestBattleSettings::expDropCount);
    type.Field("expDropValue", &TestBattleSettings::expDropValue);
    type.Field("healthDropChance", &TestBattleSettings::healthDropChance);
    type.Field("appModules", &TestBattleSettings::appModules);
}
KORVASTEL_TYPE(EnemySpawnPoint, "Korvastel.KX") {
    type.Field("spawnAsBoss", &EnemySpawnPoint::spawnAsBoss);
    type.Field("characterInfo", &EnemySpawnPoint::characterInfo).NotNull();
}
KORVASTEL_TYPE(RoomSizeComponent, "Korvastel.KX") {
    type.Field("size", &RoomSizeComponent::size);
    type.Field("pivot", &RoomSizeComponent::pivot);
}

} // namespace Korvastel::KX::Battle::Test
