#include "game/characters/stats/stat_map.h"
#include "engine/types/types.h"

namespace Korvastel::KX::Stats {

KORVASTEL_TYPE(WeaponStats, "Korvastel.KX") {
    type.Field("weaponTypeInfo", &WeaponStats::weaponTypeInfo);
    type.Field("damageAmplifierInfo", &WeaponStats::damageAmplifierInfo);
}

KORVASTEL_TYPE(DamageStats, "Korvastel.KX") {
    type.Field("damageTypeInfo", &DamageStats::damageTypeInfo);
    type.Field("plainResistanceInfo", &DamageStats::plainResistanceInfo);
    type.Field("percentageResistanceInfo", &DamageStats::percentageResistanceInfo);
    type.Field("percentageVulnerabilityInfo", &DamageStats::percentageVulnerabilityInfo);
    type.Field("percentageDamageBonusInfo", &DamageStats::percentageDamageBonusInfo);
}

KORVASTEL_TYPE(StatusStats, "Korvastel.KX") {
    type.Field("statusInfo", &StatusStats::statusInfo);
    type.Field("effectMultiplierInfo", &StatusStats::effectMultiplierInfo);
    type.Field("incomingDamageMultiplierInfo", &StatusStats::incomingDamageMultiplierInfo);
}

KORVASTEL_TYPE(RoomStartBonusStats, "Korvastel.KX") {
    type.Field("targetStatInfo", &RoomStartBonusStats::targetStatInfo);
    type.Field("bonusInfo", &RoomStartBonusStats::bonusInfo);
    type.Field("order", &RoomStartBonusStats::order);
}

KORVASTEL_TYPE(PetBonusStat, "Korvastel.KX") {
    type.Field("ownerStatInfo", &PetBonusStat::ownerStatInfo);
    type.Field("statInfo", &PetBonusStat::statInfo);
    type.Field("order", &PetBonusStat::order);
}

KORVASTEL_TYPE(StatMap, "Korvastel.KX") {
    type.Field("healthInfo", &StatMap::healthInfo).NotNull();
    type.Field("dodgeChanceInfo", &StatMap::dodgeChanceInfo).NotNull();
    type.Field("moveSpeedInfo", &StatMap::moveSpeedInfo).NotNull();
    type.Field("rotationSpeedInfo", &StatMap::rotationSpeedInfo).NotNull();
    type.Field("healEfficiencyInfo", &StatMap::healEfficiencyInfo).NotNull();
    type.Field("attackDamageInfo", &StatMap::attackDamageInfo).NotNull();
    type.Field("attackSpeedInfo", &StatMap::attackSpeedInfo).NotNull();
    type.Field("damagePerSecondInfo", &StatMap::damagePerSecondInfo).NotNull();
    type.Field("critChanceInfo", &StatMap::critChanceInfo).NotNull();
    type.Field("critValueInfo", &StatMap::critValueInfo).NotNull();
    type.Field("baseProjectileAmountInfo", &StatMap::baseProjectileAmountInfo).NotNull();
    type.Field("projectileSpeedInfo", &StatMap::projectileSpeedInfo).NotNull();
    type.Field("attackImpulseInfo", &StatMap::attackImpulseInfo).NotNull();
    type.Field("attackRangeInfo", &StatMap::attackRangeInfo).NotNull();
    type.Field("projectileLifetimeInfo", &StatMap::projectileLifetimeInfo).NotNull();
    type.Field("luckInfo", &StatMap::luckInfo).NotNull();
    type.Field("expDropInfo", &StatMap::expDropInfo).NotNull();
    type.Field("expBonusInfo", &StatMap::expBonusInfo).NotNull();
    type.Field("coinsBonusInfo", &StatMap::coinsBonusInfo).NotNull();
    type.Field("coinsDropInfo", &StatMap::coinsDropInfo).NotNull();
    type.Field("startPerkCountInfo", &StatMap::startPerkCountInfo).NotNull();
    type.Field("maxPerkLevelInfo", &StatMap::maxPerkLevelInfo).NotNull();
    type.Field("perkLevelUpHealInfo", &StatMap::perkLevelUpHealInfo).NotNull();
    type.Field("roomStartInvulnerabilityInfo", &StatMap::roomStartInvulnerabilityInfo).NotNull();
    type.Field("weaponStats", &StatMap::weaponStats);
    type.Field("damageStats", &StatMap::damageStats);
    type.Field("statusStats", &StatMap::statusStats);
    type.Field("roomStartBonusStats", &StatMap::roomStartBonusStats);
    type.Field("petBonusStats", &StatMap::petBonusStats);
    type.Field("mainStats", &StatMap::mainStats);
    type.Field("interestingStats", &StatMap::interestingStats);
}

} // namespace Korvastel::KX::Stats
