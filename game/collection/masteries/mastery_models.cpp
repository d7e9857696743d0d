// What the screens of masteries show, and what their controls do.
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/app/gui/following.h"
#include "game/app/logging/debug_utils.h"
#include "game/characters/stats/stat_utils.h"
#include "game/collection/masteries/mastery_equipment_process.h"

namespace Korvastel::KX::Masteries {

using Forms::Binding::ItemModelIChangeable;
using GUI::Following;
using MasteryList = std::vector<MasteryInfo*>;

static MasteryController* Controller() { return AppComponentRegistry::Get<MasteryController>(); }

class ItemModelMasteryComponent : public Following<ItemModelIChangeable, MasteryController>,
                                  public virtual Subscriptions::ISubscriber<MasteryComponent> {
public:
    Event<> levelUp;
    MasteryComponent* mastery() const { return GetItem<MasteryComponent>(); }
    MasteryInfo* masteryInfo() const { return mastery() ? mastery()->masteryInfo : nullptr; }
    bool isUnlocked() const { return mastery() && mastery()->isUnlocked; }
    int32_t level() const { return mastery() ? mastery()->level : 0; }
    int32_t blueprints() const { return mastery() ? mastery()->blueprintAmount : 0; }
    MasteryBalanceContainer* balance() const { return AppComponentRegistry::Get<MasteryBalanceContainer>(); }
    RarityInfo* rarityInfo() const { return Ask(&MasteryBalanceContainer::GetRarity); }
    int32_t maxLevel() const { return Ask(&MasteryBalanceContainer::GetMaxLevel); }
    bool hasNextLevel() const { return level() < maxLevel(); }
    std::shared_ptr<Economy::IPrice> upgradePrice() const { return Ask(&MasteryBalanceContainer::GetUpgradePrice, level() + 1); }
    int32_t requiredBlueprints() const { return Ask(&MasteryBalanceContainer::GetUpgradeBlueprints, level() + 1); }
    bool hasEnoughBlueprints() const { return blueprints() >= requiredBlueprints(); }
    MasteryStats stats() const { return mastery() && mastery()->masteryAction ? mastery()->masteryAction->GetStats() : MasteryStats(); }
    bool isEquipped() const { return masteryInfo() && Controller() && Controller()->IsEquipped(*masteryInfo()); }
    bool isNew() const { return masteryInfo() && Controller() && Controller()->IsNew(*masteryInfo()); }
    void UpgradeMastery() {
        if (masteryInfo() && Controller()) Controller()->UpgradeMastery(*masteryInfo());
    }
    void Equip() {
        if (mastery() && Controller()) Controller()->InitiateEquipment(*mastery());
    }
    void Unequip() {
        auto* slot = masteryInfo() && Controller() ? Controller()->FindSlot(*masteryInfo()) : nullptr;
        if (!slot) return DebugUtils::LogFormat(DebugLevel::Log, "Not equipped");
        Controller()->Unequip(*slot);
    }
    void ClearNewStatus() {
        if (masteryInfo() && Controller()) Controller()->ClearNewStatus({masteryInfo()});
    }
    using ItemModelIChangeable::Subscribe;
    using ItemModelIChangeable::Unsubscribe;
    void Subscribe(MasteryComponent* component) override { component->levelUp.Add({this, &ItemModelMasteryComponent::OnLevelUp}); }
    void Unsubscribe(MasteryComponent* component) override { component->levelUp.Remove({this, &ItemModelMasteryComponent::OnLevelUp}); }
protected:
    void InitializeSubscribers(Subscribers& subscribers) override {
        ItemModelIChangeable::InitializeSubscribers(subscribers);
        subscribers.push_back(Make<Subscriptions::SubscriberProxy<MasteryComponent>>(*this));
    }
private:
    template<class R, class... Args> R Ask(R (MasteryBalanceContainer::*question)(const MasteryInfo&, Args...) const, Args... args) const {
        return masteryInfo() && balance() ? (balance()->*question)(*masteryInfo(), args...) : R();
    }
    void OnLevelUp() { levelUp(); }
};
KORVASTEL_TYPE(ItemModelMasteryComponent, "Korvastel.KX") {
    using Model = ItemModelMasteryComponent;
    type.Property("mastery", &Model::mastery);
    type.Property("masteryInfo", &Model::masteryInfo);
    type.Property("isUnlocked", &Model::isUnlocked);
    type.Property("level", &Model::level);
    type.Property("blueprints", &Model::blueprints);
    type.Property("balance", &Model::balance);
    type.Property("rarityInfo", &Model::rarityInfo);
    type.Property("maxLevel", &Model::maxLevel);
    type.Property("hasNextLevel", &Model::hasNextLevel);
    type.Property("upgardePrice", &Model::upgradePrice); // as forms spell it
    type.Property("requiredBlueprints", &Model::requiredBlueprints);
    type.Property("hasEnoughBlueprints", &Model::hasEnoughBlueprints);
    type.Property("stats", &Model::stats);
    type.Property("isEquipped", &Model::isEquipped);
    type.Property("isNew", &Model::isNew);
    type.Method("UpgradeMastery", &Model::UpgradeMastery);
    type.Method("Equip", &Model::Equip);
    type.Method("Unequip", &Model::Unequip);
    type.Method("ClearNewStatus", &Model::ClearNewStatus);
    type.Event("levelUp", &Model::levelUp);
}

class ItemModelMasteryController : public ItemModelIChangeable {
public:
    MasteryController* controller() const { return GetItem<MasteryController>(); }
    MasteryList masteries() const { return controller() ? controller()->masteries() : MasteryList(); }
    MasteryList unlockedMasteries() const { return controller() ? controller()->unlockedMasteries() : MasteryList(); }
    MasteryList lockedMasteries() const { return controller() ? controller()->lockedMasteries() : MasteryList(); }
    MasterySlots slots() const { return controller() ? controller()->slots() : MasterySlots(); }
    int32_t equippedSlotCount() const {
        auto all = slots();
        return static_cast<int32_t>(std::count_if(all.begin(), all.end(), [](auto& slot) { return slot->hasMastery(); }));
    }
    int32_t slotCount() const { return static_cast<int32_t>(slots().size()); }
    bool hasFreeSlots() const { return equippedSlotCount() < slotCount(); }
    bool hasUnequippedMasteries() const { return !unlockedMasteries().empty() && hasFreeSlots(); }
    bool hasUpgradeMasteries() const {
        return Any([](MasteryInfo* masteryInfo) { return MasteryUtils::IsReadyToUpgrade(*MasteryComponent::Of(*masteryInfo)); });
    }
    bool hasNewMasteries() const {
        return Any([this](MasteryInfo* masteryInfo) { return controller()->IsNew(*masteryInfo); });
    }
    void OpenMasteryMenu(MasteryInfo* masteryInfo) {
        if (controller() && masteryInfo) controller()->OpenMasteryMenu(*masteryInfo);
    }
    void OpenSlotMenu(MasterySlot* slot) {
        if (slot) OpenMasteryMenu(slot->equippedMasteryInfo);
    }
    void UpgradeMastery(MasteryInfo* masteryInfo) {
        if (controller() && masteryInfo) controller()->UpgradeMastery(*masteryInfo);
    }
    void Equip(MasterySlot* slot, MasteryInfo* masteryInfo) {
        if (controller() && slot && masteryInfo) controller()->Equip(*slot, *masteryInfo);
    }
    void InitiateEquipment(MasteryComponent* component) {
        if (controller() && component) controller()->InitiateEquipment(*component);
    }
    void Unequip(MasteryInfo* masteryInfo) {
        if (auto* slot = controller() && masteryInfo ? controller()->FindSlot(*masteryInfo) : nullptr) controller()->Unequip(*slot);
    }
private:
    template<class F> bool Any(F&& test) const {
        auto all = masteries();
        return std::any_of(all.begin(), all.end(), test);
    }
};
KORVASTEL_TYPE(ItemModelMasteryController, "Korvastel.KX") {
    using Model = ItemModelMasteryController;
    type.Property("controller", &Model::controller);
    type.Property("masteries", &Model::masteries);
    type.Property("unlockedMasteries", &Model::unlockedMasteries);
    type.Property("lockedMasteries", &Model::lockedMasteries);
    type.Property("slots", &Model::slots);
    type.Property("equippedSlotCount", &Model::equippedSlotCount);
    type.Property("slotCount", &Model::slotCount);
    type.Property("hasFreeSlots", &Model::hasFreeSlots);
    type.Property("hasUnequippedMasteries", &Model::hasUnequippedMasteries);
    type.Property("hasUpgradeMasteries", &Model::hasUpgradeMasteries);
    type.Property("hasNewMasteries", &Model::hasNewMasteries);
    type.Method("OpenMasteryMenu", &Model::OpenMasteryMenu);
    type.Method("OpenSlotMenu", &Model::OpenSlotMenu);
    type.Method("UpgradeMastery", &Model::UpgradeMastery);
    type.Method("Equip", &Model::Equip);
    type.Method("InitiateEquipment", &Model::InitiateEquipment);
    type.Method("Unequip", &Model::Unequip);
}

class ItemModelMasteryEquipmentProcess : public ItemModelIChangeable {
public:
    MasteryEquipmentProcess* equipmentProcess() const { return GetItem<MasteryEquipmentProcess>(); }
    std::shared_ptr<MasteryComponent> masteryComponent() const {
        return equipmentProcess() ? equipmentProcess()->masteryComponent : nullptr;
    }
    MasteryInfo* masteryInfo() const { return masteryComponent() ? masteryComponent()->masteryInfo : nullptr; }
    void EquipTo(MasterySlot* slot) {
        if (equipmentProcess() && slot) equipmentProcess()->EquipTo(*slot);
    }
};
KORVASTEL_TYPE(ItemModelMasteryEquipmentProcess, "Korvastel.KX") {
    type.Property("equipmentProcess", &ItemModelMasteryEquipmentProcess::equipmentProcess);
    type.Property("masteryComponent", &ItemModelMasteryEquipmentProcess::masteryComponent);
    type.Property("masteryInfo", &ItemModelMasteryEquipmentProcess::masteryInfo);
    type.Method("EquipTo", &ItemModelMasteryEquipmentProcess::EquipTo);
}

class ItemModelMasterySlot : public ItemModelIChangeable {
public:
    MasterySlot* slot() const { return GetItem<MasterySlot>(); }
    MasteryInfo* equippedMasteryInfo() const { return slot() ? slot()->equippedMasteryInfo : nullptr; }
    bool hasEquippedMastery() const { return equippedMasteryInfo(); }
    void Equip(MasteryInfo* masteryInfo) {
        if (slot() && masteryInfo && Controller()) Controller()->Equip(*slot(), *masteryInfo);
    }
    void Unequip(MasteryInfo*) {
        if (slot() && Controller()) Controller()->Unequip(*slot());
    }
};
KORVASTEL_TYPE(ItemModelMasterySlot, "Korvastel.KX") {
    type.Property("slot", &ItemModelMasterySlot::slot);
    type.Property("equippedMasteryInfo", &ItemModelMasterySlot::equippedMasteryInfo);
    type.Property("hasEquipedMastery", &ItemModelMasterySlot::hasEquippedMastery); // as forms spell it
    type.Method("Equip", &ItemModelMasterySlot::Equip);
    type.Method("Unequip", &ItemModelMasterySlot::Unequip);
}

class ItemModelMasteryStat : public Binding::ItemModel {
public:
    MasteryStat* stat() const { return GetItem<MasteryStat>(); }
    Stats::StatInfo* statInfo() const { return stat() ? stat()->statInfo : nullptr; }
    float value() const { return stat() ? stat()->currentValue : 0; }
    float nextLevelValue() const { return stat() ? stat()->nextLevelValue : 0; }
    float deltaValue() const { return stat() ? stat()->deltaValue() : 0; }
    Stats::StatModifierOrder modifierOrder() const { return stat() ? stat()->modifierOrder : Stats::StatModifierOrder::Plane; }
    bool hasNextLevel() const { return deltaValue() < 0 || deltaValue() > 0; }
    std::string valueFormatted() const { return Formatted(value()); }
    std::string nextLevelValueFormatted() const { return Formatted(nextLevelValue()); }
    std::string deltaValueFormatted() const { return Formatted(deltaValue()); }
private:
    std::string Formatted(float shown) const {
        return statInfo() ? Stats::StatUtils::GetFormattedValue(*statInfo(), shown, modifierOrder()) : std::string();
    }
};
KORVASTEL_TYPE(ItemModelMasteryStat, "Korvastel.KX") {
    using Model = ItemModelMasteryStat;
    type.Property("stat", &Model::stat);
    type.Property("statInfo", &Model::statInfo);
    type.Property("value", &Model::value);
    type.Property("nextLevelValue", &Model::nextLevelValue);
    type.Property("deltaValue", &Model::deltaValue);
    type.Property("modifierOrder", &Model::modifierOrder);
    type.Property("hasNextLevel", &Model::hasNextLevel);
    type.Property("valueFormatted", &Model::valueFormatted);
    type.Property("nextLevelValueFormatted", &Model::nextLevelValueFormatted);
    type.Property("deltaValueFormatted", &Model::deltaValueFormatted);
}

} // namespace Korvastel::KX::Masteries
