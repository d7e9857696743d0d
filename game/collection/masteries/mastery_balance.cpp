#include "game/collection/masteries/mastery_balance.h"
#include "engine/math/rounding.h"
#include "framework/content/components/app_component_registry.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Masteries {

KORVASTEL_JSON(MasteryLevelBalance) {
    json.Key("amount", &MasteryLevelBalance::blueprints);
    json.Key("price", &MasteryLevelBalance::price);
}
KORVASTEL_JSON(RarityUpgradeBalance) {
    json.Key("rarity", &RarityUpgradeBalance::rarityInfo).Needed();
    json.Key("levels", &RarityUpgradeBalance::levels).Needed();
}
KORVASTEL_JSON(MasteryBalance::StatRow) {
    using StatRow = MasteryBalance::StatRow;
    json.Key("statInfo", &StatRow::statInfo).Needed();
    json.Key("baseValue", &StatRow::baseValue);
    json.Key("valuePerLevel", &StatRow::valuePerLevel);
    json.Key("isPercent", &StatRow::isPercent);
}
KORVASTEL_JSON(MasteryBalance) {
    json.Key("masteryInfo", &MasteryBalance::masteryInfo).Needed();
    json.Key("rarityInfo", &MasteryBalance::rarityInfo).Needed();
    json.Key("petInfo", &MasteryBalance::petInfo);
    json.Key("maxLevel", &MasteryBalance::maxLevel).Needed().AtMost(1000);
    json.Key("stats", &MasteryBalance::statRows);
}
KORVASTEL_JSON(MasteryBalanceContainer) {
    json.Key("upgrades", &MasteryBalanceContainer::upgrades);
    json.Key("masteries", &MasteryBalanceContainer::masteries);
}
static const DB::TextCheck section("Data", &Factory::Json::CheckText<MasteryBalanceContainer>, "masteryBalance");

MasteryBalanceContainer* Balance() { return AppComponentRegistry::Get<MasteryBalanceContainer>(); }

const MasteryBalance* MasteryBalanceContainer::GetMasteryBalance(const MasteryInfo& masteryInfo) const {
    auto at = std::find_if(masteries.begin(), masteries.end(), [&](auto& row) { return row.masteryInfo == &masteryInfo; });
    return at == masteries.end() ? nullptr : &*at;
}
const MasteryLevelBalance* MasteryBalanceContainer::GetLevelBalance(const MasteryInfo& masteryInfo, int32_t level) const {
    auto* row = GetMasteryBalance(masteryInfo);
    if (!row || row->levels.empty()) return nullptr;
    return &row->levels[static_cast<size_t>(Clamp(level, 1, static_cast<int32_t>(row->levels.size())) - 1)];
}
int32_t MasteryBalanceContainer::GetMaxLevel(const MasteryInfo& masteryInfo) const {
    auto* row = GetMasteryBalance(masteryInfo);
    return row ? static_cast<int32_t>(row->levels.size()) : 1;
}
int32_t MasteryBalanceContainer::GetUpgradeBlueprints(const MasteryInfo& masteryInfo, int32_t level) const {
    auto* balance = GetLevelBalance(masteryInfo, level);
    return balance ? balance->blueprints : 0;
}
std::shared_ptr<Economy::IPrice> MasteryBalanceContainer::GetUpgradePrice(const MasteryInfo& masteryInfo, int32_t level) const {
    auto* balance = GetLevelBalance(masteryInfo, level);
    return balance ? balance->price : nullptr;
}
RarityInfo* MasteryBalanceContainer::GetRarity(const MasteryInfo& masteryInfo) const {
    auto* row = GetMasteryBalance(masteryInfo);
    return row ? row->rarityInfo : nullptr;
}
MasteryStats MasteryBalanceContainer::GetStats(const MasteryInfo& masteryInfo, int32_t level) const {
    auto* balance = GetLevelBalance(masteryInfo, level);
    return balance ? balance->stats : MasteryStats();
}
Characters::CharacterInfo* MasteryBalanceContainer::GetPet(const MasteryInfo& masteryInfo) const {
    auto* row = GetMasteryBalance(masteryInfo);
    return row ? row->petInfo : nullptr;
}

static MasteryLevelBalance CreateLevel(const MasteryBalance& mastery, const RarityUpgradeBalance* upgrade, int32_t index) {
    MasteryLevelBalance level;
    if (upgrade && static_cast<size_t>(index) < upgrade->levels.size())
        level = upgrade->levels[static_cast<size_t>(index)];
    else
        level.blueprints = index < 31 ? int32_t{1} << index : std::numeric_limits<int32_t>::max();
    if (!level.price) level.price = Make<Economy::FreePrice>();
    for (auto& row : mastery.statRows) {
        if (!row.statInfo) continue;
        auto stat = level.stats.emplace_back(Make<MasteryStat>());
        auto valueAt = [&](int32_t i) { return row.baseValue + row.valuePerLevel * static_cast<float>(i); };
        stat->statInfo = row.statInfo;
        stat->currentValue = valueAt(index);
        stat->nextLevelValue = valueAt(std::min(index + 1, mastery.maxLevel - 1));
        if (row.isPercent) stat->modifierOrder = Stats::StatModifierOrder::PercentageDelta;
    }
    return level;
}
void MasteryBalanceContainer::Reload(const HashPtr& data) {
    Factory::Json::JsonTables::Read(*this, data);
    for (auto& mastery : masteries) {
        auto upgrade = std::find_if(upgrades.begin(), upgrades.end(), [&](auto& row) { return row.rarityInfo == mastery.rarityInfo; });
        for (int32_t i = 0; i < mastery.maxLevel; ++i)
            mastery.levels.push_back(CreateLevel(mastery, upgrade == upgrades.end() ? nullptr : &*upgrade, i));
    }
    MarkAsChanged();
}
void MasteryBalanceContainer::Clear() {
    upgrades.clear();
    masteries.clear();
    MarkAsChanged();
}

KORVASTEL_TYPE(MasteryStat, "Korvastel.KX") {}
KORVASTEL_TYPE(MasteryBalanceContainer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Masteries
