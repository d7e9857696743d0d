// What the screens of masteries show, and what their controls do.
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/app/gui/following.h"
#include "game/app/logging/debug_utils.h"
#include "game/characters/stats/stat_utils.h"
#include "game/collection/masteries/mastery_equipment_process.h"

namespace Korvastel::KX::Masteries {

using Forms::Binding::ItemModelIChangeable;
using GUI::Following;

static MasteryController* Controller() { return AppComponentRegistry::Get<MasteryController>(); }

// What the balance, or the controller, answers about a mastery.
template<class Answerer, class R, class... Args>
static R Ask(const MasteryComponent& mastery, R (Answerer::*question)(const MasteryInfo&, Args...) const,
             std::type_identity_t<Args>... args) {
    auto* answerer = AppComponentRegistry::Get<Answerer>();
    return mastery.masteryInfo && answerer ? (answerer->*question)(*mastery.masteryInfo, args...) : R();
}
static int32_t RequiredBlueprints(MasteryComponent& mastery) {
    return Ask(mastery, &MasteryBalanceContainer::GetUpgradeBlueprints, mastery.level + 1);
}
static void Upgrade(MasteryComponent& mastery) {
    if (mastery.masteryInfo && Controller()) Controller()->UpgradeMastery(*mastery.masteryInfo);
}
static void Equip(MasteryComponent& mastery) {
    if (Controller()) Controller()->InitiateEquipment(mastery);
}
static void Unequip(MasteryComponent& mastery) {
    auto* slot = mastery.masteryInfo && Controller() ? Controller()->FindSlot(*mastery.masteryInfo) : nullptr;
    if (!slot) return DebugUtils::LogFormat(DebugLevel::Log, "Not equipped");
    Controller()->Unequip(*slot);
}

class ItemModelMasteryComponent : public Following<ItemModelIChangeable, MasteryController> {};
KORVASTEL_TYPE(ItemModelMasteryComponent, "Korvastel.KX") {
    using Mastery = MasteryComponent;
    type.OfItem<Mastery>("mastery");
    type.OfItem("masteryInfo", &Mastery::masteryInfo);
    type.OfItem("isUnlocked", &Mastery::isUnlocked);
    type.OfItem("level", &Mastery::level);
    type.OfItem("blueprints", &Mastery::blueprintAmount);
    type.OfItem("balance", [](Mastery&) { return Balance(); });
    type.OfItem("rarityInfo", [](Mastery& mastery) { return Ask(mastery, &MasteryBalanceContainer::GetRarity); });
    type.OfItem("maxLevel", [](Mastery& mastery) { return Ask(mastery, &MasteryBalanceContainer::GetMaxLevel); });
    type.OfItem("hasNextLevel", [](Mastery& mastery) { return mastery.level < Ask(mastery, &MasteryBalanceContainer::GetMaxLevel); });
    type.OfItem("upgardePrice", // as forms spell it
                [](Mastery& mastery) { return Ask(mastery, &MasteryBalanceContainer::GetUpgradePrice, mastery.level + 1); });
    type.OfItem("requiredBlueprints", &RequiredBlueprints);
    type.OfItem("hasEnoughBlueprints", [](Mastery& mastery) { return mastery.blueprintAmount >= RequiredBlueprints(mastery); });
    type.OfItem("stats", [](Mastery& mastery) { return mastery.masteryAction ? mastery.masteryAction->GetStats() : MasteryStats(); });
    type.OfItem("isEquipped", [](Mastery& mastery) { return Ask(mastery, &MasteryController::IsEquipped); });
    type.OfItem("isNew", [](Mastery& mastery) { return Ask(mastery, &MasteryController::IsNew); });
    type.OfItem("UpgradeMastery", &Upgrade);
    type.OfItem("Equip", &Equip);
    type.OfItem("Unequip", &Unequip);
    type.OfItem("ClearNewStatus", [](Mastery& mastery) {
        if (mastery.masteryInfo && Controller()) Controller()->ClearNewStatus({mastery.masteryInfo});
    });
    type.OfItem("levelUp", &Mastery::levelUp);
}

static int32_t EquippedCount(MasteryController& controller) {
    return static_cast<int32_t>(std::ranges::count_if(controller.slots(), [](auto& slot) { return slot->hasMastery(); }));
}
static int32_t SlotCount(MasteryController& controller) { return static_cast<int32_t>(controller.slots().size()); }
static bool HasFreeSlots(MasteryController& controller) { return EquippedCount(controller) < SlotCount(controller); }

class ItemModelMasteryController : public ItemModelIChangeable {};
KORVASTEL_TYPE(ItemModelMasteryController, "Korvastel.KX") {
    using Controller = MasteryController;
    type.OfItem<Controller>("controller");
    type.OfItem("masteries", &Controller::masteries);
    type.OfItem("unlockedMasteries", &Controller::unlockedMasteries);
    type.OfItem("lockedMasteries", &Controller::lockedMasteries);
    type.OfItem("slots", &Controller::slots);
    type.OfItem("equippedSlotCount", &EquippedCount);
    type.OfItem("slotCount", &SlotCount);
    type.OfItem("hasFreeSlots", &HasFreeSlots);
    type.OfItem("hasUnequippedMasteries",
                [](Controller& controller) { return !controller.unlockedMasteries().empty() && HasFreeSlots(controller); });
    type.OfItem("hasUpgradeMasteries", [](Controller& controller) {
        return std::ranges::any_of(controller.masteries(),
                                   [](auto* info) { return MasteryUtils::IsReadyToUpgrade(*MasteryComponent::Of(*info)); });
    });
    type.OfItem("hasNewMasteries", [](Controller& controller) {
        return std::ranges::any_of(controller.masteries(), [&](auto* info) { return controller.IsNew(*info); });
    });
    // Buttons may pass nothing.
    type.OfItem("OpenMasteryMenu", [](Controller& controller, MasteryInfo* info) {
        if (info) controller.OpenMasteryMenu(*info);
    });
    type.OfItem("OpenSlotMenu", [](Controller& controller, MasterySlot* slot) {
        if (slot && slot->equippedMasteryInfo) controller.OpenMasteryMenu(*slot->equippedMasteryInfo);
    });
    type.OfItem("UpgradeMastery", [](Controller& controller, MasteryInfo* info) {
        if (info) controller.UpgradeMastery(*info);
    });
    type.OfItem("Equip", [](Controller& controller, MasterySlot* slot, MasteryInfo* info) {
        if (slot && info) controller.Equip(*slot, *info);
    });
    type.OfItem("InitiateEquipment", [](Controller& controller, MasteryComponent* component) {
        if (component) controller.InitiateEquipment(*component);
    });
    type.OfItem("Unequip", [](Controller& controller, MasteryInfo* info) {
        if (auto* slot = info ? controller.FindSlot(*info) : nullptr) controller.Unequip(*slot);
    });
}

class ItemModelMasteryEquipmentProcess : public ItemModelIChangeable {};
KORVASTEL_TYPE(ItemModelMasteryEquipmentProcess, "Korvastel.KX") {
    using Process = MasteryEquipmentProcess;
    type.OfItem<Process>("equipmentProcess");
    type.OfItem("masteryComponent", &Process::masteryComponent);
    type.OfItem("masteryInfo", [](Process& process) { return process.masteryComponent ? process.masteryComponent->masteryInfo : nullptr; });
    type.OfItem("EquipTo", [](Process& process, MasterySlot* slot) {
        if (slot) process.EquipTo(*slot);
    });
}

class ItemModelMasterySlot : public ItemModelIChangeable {};
KORVASTEL_TYPE(ItemModelMasterySlot, "Korvastel.KX") {
    type.OfItem<MasterySlot>("slot");
    type.OfItem("equippedMasteryInfo", &MasterySlot::equippedMasteryInfo);
    type.OfItem("hasEquipedMastery", &MasterySlot::hasMastery); // as forms spell it
    type.OfItem("Equip", [](MasterySlot& slot, MasteryInfo* info) {
        if (info && Controller()) Controller()->Equip(slot, *info);
    });
    type.OfItem("Unequip", [](MasterySlot& slot, MasteryInfo*) {
        if (Controller()) Controller()->Unequip(slot);
    });
}

static std::string Formatted(MasteryStat& stat, float shown) {
    return stat.statInfo ? Stats::StatUtils::GetFormattedValue(*stat.statInfo, shown, stat.modifierOrder) : std::string();
}

class ItemModelMasteryStat : public Binding::ItemModel {};
KORVASTEL_TYPE(ItemModelMasteryStat, "Korvastel.KX") {
    using Stat = MasteryStat;
    type.OfItem<Stat>("stat");
    type.OfItem("statInfo", &Stat::statInfo);
    type.OfItem("value", &Stat::currentValue);
    type.OfItem("nextLevelValue", &Stat::nextLevelValue);
    type.OfItem("deltaValue", &Stat::deltaValue);
    type.OfItem("modifierOrder", &Stat::modifierOrder);
    type.OfItem("hasNextLevel", [](Stat& stat) { return stat.deltaValue() < 0 || stat.deltaValue() > 0; });
    type.OfItem("valueFormatted", [](Stat& stat) { return Formatted(stat, stat.currentValue); });
    type.OfItem("nextLevelValueFormatted", [](Stat& stat) { return Formatted(stat, stat.nextLevelValue); });
    type.OfItem("deltaValueFormatted", [](Stat& stat) { return Formatted(stat, stat.deltaValue()); });
}

} // namespace Korvastel::KX::Masteries
