#include "game/actors/actors/spawned_stats.h"
#include "engine/app/log.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Stats::StatUtils {

void SetStatsByOriginal(const Characters::CharacterInfo& originalInfo, IStatContainer& originalStats,
                        const Characters::CharacterInfo& targetInfo, IAdvancedStatContainer& targetStats) {
    auto baseValue = [](const Characters::CharacterInfo& character, const StatInfo* stat) {
        auto found = std::ranges::find(character.baseStats, stat, &Characters::CharacterBaseStat::statInfo);
        return found == character.baseStats.end() ? 0 : found->value();
    };
    targetStats.Clear();
    for (auto& stat : targetInfo.baseStats) IncreaseStatValue(targetStats, stat.statInfo, stat.value());
    for (auto* stat : {Map().attackDamageInfo, Map().healthInfo}) {
        float original = baseValue(originalInfo, stat), target = baseValue(targetInfo, stat);
        if (original == 0 || target == 0) {
            Log::Warning("No {0} stat for spawn", stat->name());
            continue;
        }
        targetStats.RemoveStat(stat);
        IncreaseStatValue(targetStats, stat, GetStatValue(originalStats, stat) * target / original);
    }
}

} // namespace Korvastel::KX::Stats::StatUtils
