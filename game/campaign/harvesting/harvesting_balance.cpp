#include "game/campaign/harvesting/harvesting_balance.h"
#include "framework/content/factory/json_table.h"
#include "game/campaign/stages/campaign_balance.h"

namespace Korvastel::KX::Harvesting {

using Korvastel::Json::JsonValuesUtils;

KORVASTEL_JSON(HarvestClaimOption) {
    json.Key("value", &HarvestClaimOption::percent);
    json.Key("price", &HarvestClaimOption::price).Needed();
}
KORVASTEL_JSON(HarvestRewardBalance) {
    json.Key("rewardId", &HarvestRewardBalance::rewardId).Needed();
    json.Key("period", &HarvestRewardBalance::period).Needed();
    json.Key("chance", &HarvestRewardBalance::chance).Needed();
}
KORVASTEL_JSON(HarvestLevelBalance) {
    json.Key("level", &HarvestLevelBalance::level).AtMost(1000);
    json.Key("rewardId", &HarvestLevelBalance::rewardId);
    json.Key("minDuration", &HarvestLevelBalance::minDuration);
    json.Key("maxDuration", &HarvestLevelBalance::maxDuration).Needed();
    json.Key("rewards", &HarvestLevelBalance::rewards);
}
KORVASTEL_JSON(HarvestBattleBalance) {
    json.Key("id", &HarvestBattleBalance::id).Needed();
    json.Key("roomAmount", &HarvestBattleBalance::roomAmount).Needed().AtMost(1000);
    json.Key("minLevel", &HarvestBattleBalance::minLevel);
    json.Key("maxLevel", &HarvestBattleBalance::maxLevel).Needed();
    json.Key("battleModifiers", &HarvestBattleBalance::modifiers);
}
KORVASTEL_JSON(HarvestingBalanceContainer) {
    json.Key("rewardClaimOptions", &HarvestingBalanceContainer::_claimOptions);
    json.Key("levels", &HarvestingBalanceContainer::_levels);
    json.Key("battles", &HarvestingBalanceContainer::_battles);
    json.Key("battlePrices", &HarvestingBalanceContainer::_battlePrices);
}
static const DB::TextCheck section("Data", &Factory::Json::CheckText<HarvestingBalanceContainer>, "harvesting");

template<class T> static const T* Nearest(const std::vector<T>& list, int64_t index) {
    return list.empty() ? nullptr : &list[static_cast<size_t>(std::clamp<int64_t>(index, 0, std::ssize(list) - 1))];
}
const HarvestLevelBalance& HarvestingBalanceContainer::LevelAt(int32_t level) const {
    static const HarvestLevelBalance none;
    auto* found = Nearest(_levels, int64_t{level} - 1);
    return found ? *found : none;
}
std::shared_ptr<Economy::IPrice> HarvestingBalanceContainer::GetBattlePrice(int32_t attempt) const {
    auto* price = Nearest(_battlePrices, attempt);
    return price ? *price : Make<Economy::FreePrice>();
}

void HarvestingBalanceContainer::Clear() {
    _claimOptions.clear();
    _levels.clear();
    _battles.clear();
    _battlePrices.clear();
}
void HarvestingBalanceContainer::Reload(const HashPtr& data) {
    Factory::Json::JsonTables::Read(*this, data);
    for (HashPtr child : JsonValuesUtils::GetChildren(data, "battles"))
        if (child) Campaign::TellUnknownModifiers(child);
    MarkAsChanged();
}

KORVASTEL_TYPE(HarvestClaimOption, "Korvastel.KX") {}
KORVASTEL_TYPE(HarvestingBalanceContainer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Harvesting
