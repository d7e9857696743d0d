// What the map's screen shows, and what its controls do.
#include "framework/core/text/string_utils.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/app/storage/storage_controller.h"
#include "game/campaign/stages/campaign_controller.h"

namespace Korvastel::KX::Campaign::GUI {

using Forms::Binding::ItemModelIChangeable;
using MilestonePtr = std::shared_ptr<CampaignMilestone>;

class ItemModelCampaignController : public ItemModelIChangeable {
public:
    CampaignController* controller() const { return GetItem<CampaignController>(); }
    std::vector<StagePtr> stages() const { return controller() ? controller()->stages() : std::vector<StagePtr>(); }
    std::vector<StagePtr> visibleStages() const { return controller() ? controller()->visibleStages() : std::vector<StagePtr>(); }
    StagePtr selectedStage() const { return controller() ? controller()->selectedStage() : nullptr; }
    void setSelectedStage(StagePtr stage) {
        if (controller()) controller()->SelectStage(stage);
    }
    // The first that can be claimed on the whole map; else the next one of the selected stage.
    MilestonePtr currentMilestone() const {
        for (auto& stage : stages()) {
            auto milestone = stage->isAvailable() && !stage->isLocked() ? stage->GetCurrentMilestone() : nullptr;
            if (milestone && milestone->isCompleted && !milestone->isClaimed) return milestone;
        }
        auto selected = selectedStage();
        return selected ? selected->GetCurrentMilestone() : nullptr;
    }
    bool hasMilestone() const { return currentMilestone() != nullptr; }
    void SaveController() {
        auto* storage = AppComponentRegistry::Get<Storage::StorageController>();
        if (storage && controller()) storage->Write(*controller());
    }
};
KORVASTEL_TYPE(ItemModelCampaignController, "Korvastel.KX") {
    type.Property("controller", &ItemModelCampaignController::controller);
    type.Property("stages", &ItemModelCampaignController::stages);
    type.Property("visibleStages", &ItemModelCampaignController::visibleStages);
    type.Property("selectedStage", &ItemModelCampaignController::selectedStage, &ItemModelCampaignController::setSelectedStage);
    type.Property("currentMilestone", &ItemModelCampaignController::currentMilestone);
    type.Property("hasMilestone", &ItemModelCampaignController::hasMilestone);
    type.Method("SaveController", &ItemModelCampaignController::SaveController);
}

class ItemModelICampaignStage : public ItemModelIChangeable, public virtual Subscriptions::ISubscriber<CampaignController> {
public:
    ICampaignStage* stage() const { return GetItem<ICampaignStage>(); }
    CampaignStageInfo* stageInfo() const { return stage() ? stage()->info() : nullptr; }
    bool isAvailable() const { return stage() && stage()->isAvailable(); }
    int32_t currentLevel() const { return stage() ? stage()->currentLevel() : 0; }
    bool isCompleted() const { return stage() && stage()->isCompleted(); }
    bool isLocked() const { return stage() && stage()->isLocked(); }
    std::shared_ptr<Economy::IPrice> price() const { return stage() ? stage()->price() : nullptr; }
    bool isSelected() const {
        auto* campaign = AppComponentRegistry::Get<CampaignController>();
        return stage() && campaign && campaign->selectedStage().get() == stage();
    }
    CampaignStageTypeInfo* stageType() const { return stage() ? stage()->stageTypeInfo() : nullptr; }
    bool hasCustomStageType() const {
        return stageType() && !Utils::StringUtils::ContainsMask(stageType()->name(), "default") &&
               !Utils::StringUtils::ContainsMask(stageType()->name(), "arena");
    }
    MilestonePtr currentMilestone() const { return stage() ? stage()->GetCurrentMilestone() : nullptr; }
    bool hasMilestone() const { return currentMilestone() != nullptr; }

    void OnSwitchOn() override {
        ItemModelIChangeable::OnSwitchOn();
        _campaignSubscription.UpdateSource(AppComponentRegistry::Get<CampaignController>(), *this);
        _campaignSubscription.Enable(*this);
    }
    void OnSwitchOff() override {
        ItemModelIChangeable::OnSwitchOff();
        _campaignSubscription.Disable(*this);
    }
    using ItemModelIChangeable::Subscribe;
    using ItemModelIChangeable::Unsubscribe;
    void Subscribe(CampaignController* campaign) override { campaign->changed().Add({this, &ItemModelICampaignStage::MarkAsChanged}); }
    void Unsubscribe(CampaignController* campaign) override { campaign->changed().Remove({this, &ItemModelICampaignStage::MarkAsChanged}); }
private:
    Subscriptions::DynamicSourceSubscription<CampaignController> _campaignSubscription;
};
KORVASTEL_TYPE(ItemModelICampaignStage, "Korvastel.KX") {
    type.Property("stage", &ItemModelICampaignStage::stage);
    type.Property("stageInfo", &ItemModelICampaignStage::stageInfo);
    type.Property("isAvailable", &ItemModelICampaignStage::isAvailable);
    type.Property("currentLevel", &ItemModelICampaignStage::currentLevel);
    type.Property("isCompleted", &ItemModelICampaignStage::isCompleted);
    type.Property("isLocked", &ItemModelICampaignStage::isLocked);
    type.Property("price", &ItemModelICampaignStage::price);
    type.Property("isSelected", &ItemModelICampaignStage::isSelected);
    type.Property("stageType", &ItemModelICampaignStage::stageType);
    type.Property("hasCustomStageType", &ItemModelICampaignStage::hasCustomStageType);
    type.Property("currentMilestone", &ItemModelICampaignStage::currentMilestone);
    type.Property("hasMilestone", &ItemModelICampaignStage::hasMilestone);
}

class ItemModelDefaultCampaignStage : public ItemModelICampaignStage {
public:
    DefaultCampaignStage* stage() const { return GetItem<DefaultCampaignStage>(); }
    int32_t levelCount() const { return stage() ? stage()->levelCount : 0; }
};
KORVASTEL_TYPE(ItemModelDefaultCampaignStage, "Korvastel.KX") {
    type.Property("stage", &ItemModelDefaultCampaignStage::stage);
    type.Property("levelCount", &ItemModelDefaultCampaignStage::levelCount);
}

class ItemModelArenaCampaignStage : public ItemModelICampaignStage {
public:
    ArenaStage* stage() const { return GetItem<ArenaStage>(); }
    int32_t currentCheckpoint() const { return stage() ? stage()->currentCheckpoint() : 0; }
};
KORVASTEL_TYPE(ItemModelArenaCampaignStage, "Korvastel.KX") {
    type.Property("stage", &ItemModelArenaCampaignStage::stage);
    type.Property("currentCheckpoint", &ItemModelArenaCampaignStage::currentCheckpoint);
}

class ItemModelCampaignMilestone : public ItemModelIChangeable {
public:
    CampaignMilestone* milestone() const { return GetItem<CampaignMilestone>(); }
    int32_t room() const { return milestone() ? milestone()->room : 0; }
    bool isCompleted() const { return milestone() && milestone()->isCompleted; }
    bool isClaimed() const { return milestone() && milestone()->isClaimed; }
    CampaignStageInfo* stageInfo() const { return milestone() && milestone()->stage ? milestone()->stage->info() : nullptr; }
    Rewards::RewardItems rewards() const { return milestone() ? milestone()->rewardItems : Rewards::RewardItems(); }
    void Claim() {
        auto* campaign = AppComponentRegistry::Get<CampaignController>();
        if (campaign && milestone()) campaign->ClaimMilestone(*milestone());
    }
};
KORVASTEL_TYPE(ItemModelCampaignMilestone, "Korvastel.KX") {
    type.Property("milestone", &ItemModelCampaignMilestone::milestone);
    type.Property("room", &ItemModelCampaignMilestone::room);
    type.Property("isCompleted", &ItemModelCampaignMilestone::isCompleted);
    type.Property("isClaimed", &ItemModelCampaignMilestone::isClaimed);
    type.Property("stageInfo", &ItemModelCampaignMilestone::stageInfo);
    type.Property("rewards", &ItemModelCampaignMilestone::rewards);
    type.Method("Claim", &ItemModelCampaignMilestone::Claim);
}

} // namespace Korvastel::KX::Campaign::GUI
