// What the ship's screens show, and what their controls do.
#include "engine/math/rounding.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/app/gui/following.h"
#include "game/campaign/harvesting/harvest_level_up.h"
#include "game/campaign/harvesting/harvesting_controller.h"
#include "game/economy/ads/ads_bridge.h"
#include "game/economy/prices/claim_options.h"

namespace Korvastel::KX::Harvesting {

using Binding::ItemModel;
using Forms::Binding::ItemModelIChangeable;

class ItemModelHarvestingController : public ItemModelIChangeable {
public:
    HarvestingController* controller() const { return GetItem<HarvestingController>(); }
    bool isUnlocked() const { return controller() && controller()->isUnlocked(); }
    int32_t currentLevel() const { return controller() ? controller()->currentLevel() : 0; }
    bool isMaxLevel() const { return controller() && controller()->isMaxLevel(); }
};
KORVASTEL_TYPE(ItemModelHarvestingController, "Korvastel.KX") {
    type.Property("controller", &ItemModelHarvestingController::controller);
    type.Property("isUnlocked", &ItemModelHarvestingController::isUnlocked);
    type.Property("currentLevel", &ItemModelHarvestingController::currentLevel);
    type.Property("isMaxLevel", &ItemModelHarvestingController::isMaxLevel);
}

class HarvestingRewardControllerModel : public GUI::Following<ItemModelIChangeable, Ads::IAdsBridge> {
public:
    HarvestingRewardController* controller() const { return GetItem<HarvestingRewardController>(); }
    int32_t rewardLevel() const { return controller() ? controller()->rewardLevel() : 0; }
    bool canClaim() const { return controller() && controller()->canClaim(); }
    std::vector<std::shared_ptr<HarvestClaimOption>> claimOptions() const {
        return controller() ? controller()->claimOptions() : std::vector<std::shared_ptr<HarvestClaimOption>>();
    }
    float cooldown() const { return controller() ? controller()->cooldown() : 0; }
    float duration() const { return controller() ? controller()->duration() : 0; }
    float maxDuration() const { return controller() ? controller()->maxDuration() : 0; }
    bool isFullDuration() const { return duration() >= maxDuration(); }
    std::shared_ptr<HarvestClaimOption> freeClaim() const { return Economy::ClaimOptions::FindFree(claimOptions()); }
    std::shared_ptr<HarvestClaimOption> bonusClaim() const { return Economy::ClaimOptions::FindBonus(claimOptions()); }
    const Rewards::RewardItems& rewards() const { return _rewards; }
    void Claim(HarvestClaimOption* option) {
        if (controller() && option) controller()->Claim(*option);
    }
    void OnSwitchOn() override {
        Following::OnSwitchOn();
        UpdateRewards();
        MarkAsChanged();
    }
protected:
    void OnUpdateItem() override {
        ItemModelIChangeable::OnUpdateItem();
        UpdateRewards();
        MarkAsChanged();
    }
    void OnItemChanged() override {
        UpdateRewards();
        ItemModelIChangeable::OnItemChanged();
    }
private:
    void UpdateRewards() {
        if (controller()) controller()->FillRewards(_rewards, 1);
        else _rewards.clear();
    }
    Rewards::RewardItems _rewards;
};
KORVASTEL_TYPE(HarvestingRewardControllerModel, "Korvastel.KX") {
    type.Property("controller", &HarvestingRewardControllerModel::controller);
    type.Property("rewardLevel", &HarvestingRewardControllerModel::rewardLevel);
    type.Property("canClaim", &HarvestingRewardControllerModel::canClaim);
    type.Property("claimOptions", &HarvestingRewardControllerModel::claimOptions);
    type.Property("cooldown", &HarvestingRewardControllerModel::cooldown);
    type.Property("duration", &HarvestingRewardControllerModel::duration);
    type.Property("maxDuration", &HarvestingRewardControllerModel::maxDuration);
    type.Property("isFullDuration", &HarvestingRewardControllerModel::isFullDuration);
    type.Property("freeClaim", &HarvestingRewardControllerModel::freeClaim);
    type.Property("bonusClaim", &HarvestingRewardControllerModel::bonusClaim);
    type.Property("rewards", &HarvestingRewardControllerModel::rewards);
    type.Method("Claim", &HarvestingRewardControllerModel::Claim);
}

class ItemModelHarvestClaimOption : public ItemModelIChangeable {
public:
    HarvestClaimOption* claimOption() const { return GetItem<HarvestClaimOption>(); }
    std::shared_ptr<Economy::IPrice> price() const { return claimOption() ? claimOption()->price : nullptr; }
    std::string percentFormatted() const { return Format("{0}%", claimOption() ? FloorToInt(claimOption()->percent * 100) : 0); }
};
KORVASTEL_TYPE(ItemModelHarvestClaimOption, "Korvastel.KX") {
    type.Property("claimOption", &ItemModelHarvestClaimOption::claimOption);
    type.Property("price", &ItemModelHarvestClaimOption::price);
    type.Property("percentFormatted", &ItemModelHarvestClaimOption::percentFormatted);
}

class HarvestingBattleControllerModel : public ItemModelIChangeable {
public:
    HarvestingBattleController* controller() const { return GetItem<HarvestingBattleController>(); }
    float duration() const { return controller() ? controller()->duration() : 0; }
    float maxDuration() const { return controller() ? controller()->maxDuration() : 0; }
    float timeLeft() const { return controller() ? controller()->timeLeft() : 0; }
    bool isCompleted() const { return controller() && controller()->isCompleted(); }
    std::shared_ptr<Economy::IPrice> price() const { return controller() ? controller()->price() : nullptr; }
};
KORVASTEL_TYPE(HarvestingBattleControllerModel, "Korvastel.KX") {
    type.Property("controller", &HarvestingBattleControllerModel::controller);
    type.Property("duration", &HarvestingBattleControllerModel::duration);
    type.Property("maxDuration", &HarvestingBattleControllerModel::maxDuration);
    type.Property("timeLeft", &HarvestingBattleControllerModel::timeLeft);
    type.Property("isCompleted", &HarvestingBattleControllerModel::isCompleted);
    type.Property("price", &HarvestingBattleControllerModel::price);
}

class HarvestDescriptionControllerModel : public ItemModelIChangeable {
public:
    HarvestDescriptionController* controller() const { return GetItem<HarvestDescriptionController>(); }
    std::vector<std::shared_ptr<HarvestLevelDescription>> levels() const {
        return controller() ? controller()->levels() : std::vector<std::shared_ptr<HarvestLevelDescription>>();
    }
    int32_t currentLevel() const { return controller() ? controller()->currentLevel() : 0; }
    int32_t nextLevel() const { return currentLevel() + 1; }
    int32_t maxLevel() const { return static_cast<int32_t>(levels().size()); }
    bool isMaxLevel() const { return currentLevel() >= maxLevel(); }
    std::shared_ptr<HarvestLevelDescription> currentLevelDescription() const { return Description(currentLevel()); }
    std::shared_ptr<HarvestLevelDescription> nextLevelDescription() const { return Description(nextLevel()); }
private:
    std::shared_ptr<HarvestLevelDescription> Description(int32_t level) const {
        return controller() ? controller()->GetLevelDescription(level) : nullptr;
    }
};
KORVASTEL_TYPE(HarvestDescriptionControllerModel, "Korvastel.KX") {
    type.Property("controller", &HarvestDescriptionControllerModel::controller);
    type.Property("levels", &HarvestDescriptionControllerModel::levels);
    type.Property("currentLevel", &HarvestDescriptionControllerModel::currentLevel);
    type.Property("nextLevel", &HarvestDescriptionControllerModel::nextLevel);
    type.Property("maxLevel", &HarvestDescriptionControllerModel::maxLevel);
    type.Property("isMaxLevel", &HarvestDescriptionControllerModel::isMaxLevel);
    type.Property("currentLevelDescription", &HarvestDescriptionControllerModel::currentLevelDescription);
    type.Property("nextLevelDescription", &HarvestDescriptionControllerModel::nextLevelDescription);
}

class HarvestLevelDescriptionModel : public ItemModel {
public:
    HarvestLevelDescription* description() const { return GetItem<HarvestLevelDescription>(); }
    int32_t level() const { return description() ? description()->level : 0; }
    std::string rewardId() const { return description() ? description()->rewardId : std::string(); }
    HarvestRewards rewards() const { return description() ? description()->rewards : HarvestRewards(); }
    HarvestRewards nextLevelRewards() const { return description() ? description()->nextLevelRewards : HarvestRewards(); }
};
KORVASTEL_TYPE(HarvestLevelDescriptionModel, "Korvastel.KX") {
    type.Property("description", &HarvestLevelDescriptionModel::description);
    type.Property("level", &HarvestLevelDescriptionModel::level);
    type.Property("rewardId", &HarvestLevelDescriptionModel::rewardId);
    type.Property("rewards", &HarvestLevelDescriptionModel::rewards);
    type.Property("nextLevelRewards", &HarvestLevelDescriptionModel::nextLevelRewards);
}

template<class Description> class RewardDescriptionModel : public ItemModel {
public:
    Description* description() const { return GetItem<Description>(); }
    std::shared_ptr<Rewards::IRewardItem> rewardItem() const { return description() ? description()->rewardItem : nullptr; }
    int32_t min() const { return description() ? description()->min : 0; }
    int32_t max() const { return description() ? description()->max : 0; }
    bool hasRange() const { return description() && description()->hasRange(); }
    bool isNew() const { return description() && description()->isNew; }
    bool isUpgrade() const { return description() && description()->isUpgrade; }
protected:
    template<class Model> static void Describe(TypeBuilder<Model>& type) {
        type.Property("description", &Model::description);
        type.Property("rewardItem", &Model::rewardItem);
        type.Property("min", &Model::min);
        type.Property("max", &Model::max);
        type.Property("hasRange", &Model::hasRange);
        type.Property("isNew", &Model::isNew);
        type.Property("isUpgrade", &Model::isUpgrade);
    }
};
class RateRewardDescriptionModel : public RewardDescriptionModel<RateRewardDescription> {
    friend void DescribeType(TypeBuilder<RateRewardDescriptionModel>& type);
};
KORVASTEL_TYPE(RateRewardDescriptionModel, "Korvastel.KX") { RateRewardDescriptionModel::Describe(type); }
class RandomRewardDescriptionModel : public RewardDescriptionModel<RandomRewardDescription> {
public:
    float chance() const { return description() ? description()->chance : 0; }
private:
    friend void DescribeType(TypeBuilder<RandomRewardDescriptionModel>& type);
};
KORVASTEL_TYPE(RandomRewardDescriptionModel, "Korvastel.KX") {
    RandomRewardDescriptionModel::Describe(type);
    type.Property("chance", &RandomRewardDescriptionModel::chance);
}

class HarvestLevelUpResultModel : public ItemModel {
public:
    HarvestLevelUpResult* result() const { return GetItem<HarvestLevelUpResult>(); }
    int32_t level() const { return result() ? result()->level : 0; }
    HarvestRewards rewards() const { return result() ? result()->rewards : HarvestRewards(); }
};
KORVASTEL_TYPE(HarvestLevelUpResultModel, "Korvastel.KX") {
    type.Property("result", &HarvestLevelUpResultModel::result);
    type.Property("level", &HarvestLevelUpResultModel::level);
    type.Property("rewards", &HarvestLevelUpResultModel::rewards);
}

} // namespace Korvastel::KX::Harvesting
