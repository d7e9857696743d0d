#include "game/characters/stats/stat_utils.h"
#include "engine/math/rounding.h"
#include "engine/value/format.h"
#include "framework/content/database/db_list.h"
#include "framework/core/pooling/list_pool.h"
#include "framework/core/random/random_utils.h"

namespace Korvastel::KX::Stats::StatUtils {

StatMap& Map() { return DB::DBList::GetItem<StatMap>(); }

float GetStatValue(IStatContainer& container, StatInfo* info) {
    auto* stat = container.GetStat(info);
    return stat ? stat->value() : 0;
}

int32_t GetRoundValue(const IStatValue& stat) { return Truncate(stat.value()); }

void PlainCurrentStats(IAdvancedStatContainer& container) {
    auto values = Pooling::ListPoolUtils::Get<std::pair<StatInfo*, float>>();
    for (auto& stat : container.GetAllStats()) values->emplace_back(stat->info(), stat->value());
    container.Clear();
    for (auto& [info, value] : *values) IncreaseStatValue(container, info, value);
}

void CopyCurrentStatsTo(const IStatContainer& container, IAdvancedStatContainer& other) {
    for (auto& stat : container.GetAllStats()) IncreaseStatValue(other, stat->info(), stat->value());
}

const WeaponStats* GetWeaponStats(const StatMap& statMap, const Weapons::CharacterWeaponTypeInfo* weaponTypeInfo) {
    auto at = std::ranges::find(statMap.weaponStats, weaponTypeInfo, &WeaponStats::weaponTypeInfo);
    return at == statMap.weaponStats.end() ? nullptr : &*at;
}

const StatusStats* GetStatusStats(const StatMap& statMap, const Statuses::StatusInfo* statusInfo) {
    auto at = std::ranges::find(statMap.statusStats, statusInfo, &StatusStats::statusInfo);
    return at == statMap.statusStats.end() ? nullptr : &*at;
}

int32_t GetDamage(IStatContainer& container, float multiplier) {
    return FloorToInt(GetStatValue(container, Map().attackDamageInfo) * multiplier);
}

void SetDamage(IAdvancedStatContainer& container, float damage) {
    StatInfo* info = Map().attackDamageInfo;
    container.RemoveStat(info);
    IncreaseStatValue(container, info, damage);
}

float GetDamagePerSecond(float damage, float attackSpeed) {
    float duration = GetAttackDuration(attackSpeed);
    return duration > 0 && damage > 0 ? damage / duration : damage;
}

float GetDamagePerSecond(IStatContainer& container) {
    StatMap& map = Map();
    return GetDamagePerSecond(GetStatValue(container, map.attackDamageInfo), GetStatValue(container, map.attackSpeedInfo));
}

float GetLuck(IStatContainer& container) { return GetStatValue(container, Map().luckInfo); }
float AdjustChanceByLuck(float min, float max, float luck) { return LerpUnclamped(min, max, Clamp01(luck / 100)); }
bool RollLuckChance(float min, float max, float luck) { return Utils::RandomUtils::IsChance(AdjustChanceByLuck(min, max, luck)); }
bool RollLuckChance(float min, float max, IStatContainer* stats) { return RollLuckChance(min, max, stats ? GetLuck(*stats) : 0); }

static float RoundWhole(float value) { return static_cast<float>(RoundHalfEven(value)); }
float Round(float value, float step) { return step <= 0 ? value : RoundWhole(value / step) * step; }
float RoundWithPrecision(float value, int32_t digits) {
    float factor = FastPow(10, digits);
    return RoundWhole(value * factor) / factor;
}
float FastPow(float value, int32_t power) {
    float result = 1;
    for (; power > 0; --power) result *= value;
    return result;
}

std::string GetFormattedValue(const StatInfo& info, float value, bool isPercent) {
    if (isPercent) return Format("{0}%", RoundWithPrecision(value, 4) * 100);
    value = RoundWithPrecision(value, 2);
    return info.round ? std::to_string(FloorToInt(value)) : ToText(value);
}

std::string GetFormattedValue(const StatInfo& info, float value) { return GetFormattedValue(info, value, info.isPercent); }

std::string GetFormattedValue(const StatInfo& info, float value, StatModifierOrder order) {
    return GetFormattedValue(info, value, order != StatModifierOrder::Plane || info.isPercent);
}

std::string GetFormattedValue(const IBaseStat& stat, StatModifierOrder order, const std::vector<std::shared_ptr<IBaseStat>>& allStats) {
    std::string text = GetFormattedValue(*stat.info(), stat.value(), order);
    return stat.info() == Map().attackDamageInfo ? AddProjectileAmount(std::move(text), allStats) : text;
}

std::string AddProjectileAmount(std::string damage, const std::vector<std::shared_ptr<IBaseStat>>& allStats) {
    auto amount = std::ranges::find_if(allStats, [info = Map().baseProjectileAmountInfo](auto& stat) { return stat->info() == info; });
    if (amount == allStats.end() || !((*amount)->value() > 1)) return damage;
    return Format("{0}<size=8>x{1}</size>", damage, GetRoundValue(**amount));
}

} // namespace Korvastel::KX::Stats::StatUtils
