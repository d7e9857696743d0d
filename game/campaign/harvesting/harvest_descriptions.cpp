#include "game/campaign/harvesting/harvest_descriptions.h"
#include "game/economy/currencies/app_settings_info.h"
#include "game/rewards/generator/currency_reward.h"
#include "game/rewards/generator/reward_lists.h"
#include "game/rewards/items/reward_controller.h"

namespace Korvastel::KX::Harvesting {

template<class T> static std::shared_ptr<T> CopyOf(const T& original) {
    auto copy = Make<T>();
    copy->rewardItem = original.rewardItem;
    copy->min = original.min;
    copy->max = original.max;
    return copy;
}
std::shared_ptr<HarvestRewardDescription> RateRewardDescription::Copy() const { return CopyOf(*this); }
std::shared_ptr<HarvestRewardDescription> RandomRewardDescription::Copy() const {
    auto copy = CopyOf(*this);
    copy->chance = chance;
    return copy;
}

void HarvestDescriptionController::SetLevel(int32_t level) {
    _currentLevel = level;
    MarkAsChanged();
}
std::shared_ptr<HarvestLevelDescription> HarvestDescriptionController::GetLevelDescription(int32_t level) const {
    auto found = std::ranges::find(_levels, level, &HarvestLevelDescription::level);
    return found == _levels.end() ? nullptr : *found;
}

HarvestRewards HarvestDescriptionController::DescribeRewards(const std::string& rewardId) const {
    HarvestRewards descriptions;
    auto rewards = Rewards::Generator::RewardGeneratorUtils::GetRewardList(rewardId);
    if (!rewards) {
        Log::Warning("Unknown reward \"{0}\"", rewardId);
        return descriptions;
    }
    auto& settings = DB::DBList::GetItem<GUI::AppSettingsInfo>();
    for (auto& entry : rewards->list) {
        Rewards::Generator::RewardGeneratorProcess process(0);
        if (entry.item) entry.item->InsertPreview(process, 1);
        if (process.rewardItems().empty()) continue;
        auto item = process.rewardItems().front();
        auto* currency = Cast<Rewards::CurrencyRewardItem>(item.get());
        if (currency && (currency->currencyInfo == settings.softCurrencyInfo || currency->currencyInfo == settings.hardCurrencyInfo)) {
            descriptions.push_back(Make<RateRewardDescription>());
        } else {
            auto random = Make<RandomRewardDescription>();
            random->chance = entry.chance;
            descriptions.push_back(random);
        }
        descriptions.back()->rewardItem = item;
        descriptions.back()->min = entry.minAmount;
        descriptions.back()->max = entry.maxAmount;
    }
    return descriptions;
}

static HarvestRewards Compare(const HarvestRewards& current, const HarvestRewards& next) {
    HarvestRewards better;
    auto* controller = AppComponentRegistry::Get<Rewards::RewardController>();
    for (auto& reward : next) {
        auto known = std::ranges::find_if(
            current, [&](auto& other) { return controller && controller->IsEqual(other->rewardItem.get(), reward->rewardItem.get()); });
        if (known != current.end() && (*known)->min == reward->min && (*known)->max == reward->max) continue;
        auto& copy = better.emplace_back(reward->Copy());
        copy->isNew = known == current.end();
        copy->isUpgrade = true;
    }
    return better;
}

void HarvestDescriptionController::Refresh() {
    _levels.clear();
    for (int32_t level = IHarvestingBalanceContainer::GetMinLevel(); _harvestingBalance && level <= _harvestingBalance->GetMaxLevel();
         ++level) {
        auto description = Make<HarvestLevelDescription>();
        description->level = level;
        description->rewardId = _harvestingBalance->GetPreviewRewardId(level);
        description->rewards = DescribeRewards(description->rewardId);
        if (!_levels.empty()) _levels.back()->nextLevelRewards = Compare(_levels.back()->rewards, description->rewards);
        _levels.push_back(description);
    }
    MarkAsChanged();
}

KORVASTEL_TYPE(HarvestDescriptionController, "Korvastel.KX") {}
KORVASTEL_TYPE(RateRewardDescription, "Korvastel.KX") {}
KORVASTEL_TYPE(RandomRewardDescription, "Korvastel.KX") {}

} // namespace Korvastel::KX::Harvesting
