#include "game/characters/setup/stat_sources.h"
#include "framework/content/components/base_app_component.h"
#include "game/app/logging/debug_utils.h"
#include "game/characters/setup/weapon.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Stats {

void CharacterStatSource::Apply(IAdvancedStatContainer& statContainer) {
    if (auto* info = _character.characterInfo())
        for (auto& stat : info->baseStats) StatUtils::IncreaseStatValue(statContainer, stat.statInfo, stat.value());
}

void WeaponStatSource::Apply(IAdvancedStatContainer& statContainer) {
    auto* weapon = _character.weaponInfo();
    if (!weapon || !weapon->weaponTypeInfo) return;
    auto* stats = StatUtils::GetWeaponStats(StatUtils::Map(), weapon->weaponTypeInfo);
    if (!stats) return DebugUtils::LogFormat(DebugLevel::Warning, "No weapon stats for {0}", weapon->weaponTypeInfo->name());
    float amplifier = StatUtils::GetStatValue(statContainer, stats->damageAmplifierInfo);
    if (amplifier > 0)
        StatUtils::AddModifier(statContainer, StatUtils::Map().attackDamageInfo, amplifier, StatModifierOrder::PercentageDelta);
}

void DamagePerSecondStatSource::Apply(IAdvancedStatContainer& statContainer) {
    float damagePerSecond = StatUtils::GetDamagePerSecond(statContainer);
    auto* info = StatUtils::Map().damagePerSecondInfo;
    statContainer.RemoveStat(info);
    StatUtils::IncreaseStatValue(statContainer, info, damagePerSecond);
}

} // namespace Korvastel::KX::Stats
