#include "game/combat/shot_parts/damage_element.h"
#include "framework/core/random/random_utils.h"
#include "game/characters/stats/stat_utils.h"
#include "game/combat/hits/handlers/add_status.h"

namespace Korvastel::KX::Battle {

void CharacterDamageElementComponent::AddDamage(float minChance, float maxChance, DamageTypeInfo* damageTypeInfo,
                                                CustomStatusInfo* statusInfo) {
    _damageElements.push_back({minChance, maxChance, damageTypeInfo, statusInfo});
    _minChance += minChance;
    _maxChance += maxChance;
}

void CharacterDamageElementComponent::Apply(ProjectileLaunchData& launchData) {
    float luck = Stats::StatUtils::GetLuck(actor()->stats());
    if (!Stats::StatUtils::RollLuckChance(_minChance, _maxChance, luck)) return;
    auto chance = [luck](const DamageElement& element) {
        return Stats::StatUtils::AdjustChanceByLuck(element.minChance, element.maxChance, luck);
    };
    auto element = Utils::RandomUtils::RandomItem(_damageElements, chance);
    if (!element) return;
    launchData.damageType = element->damageTypeInfo;
    if (element->statusInfo) launchData.Add(Make<HitHandlerAddStatus>(*element->statusInfo, launchData.owner.get()));
}

} // namespace Korvastel::KX::Battle
