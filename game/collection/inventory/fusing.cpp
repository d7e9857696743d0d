#include "game/collection/inventory/fusing.h"
#include "framework/content/factory/json_table.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/app/gui/gui_map.h"
#include "game/app/logging/debug_utils.h"
#include "game/characters/setup/rarities.h"
#include "game/characters/setup/weapon.h"
#include "game/collection/inventory/inventory_controller.h"

namespace Korvastel::KX::Inventory {

using Transactions::AppTransactionUtils;

static std::string NameOf(const DB::IDBItem* item) { return item ? item->name() : std::string(); }
static std::string Describe(const IInventoryItem& item) { return NameOf(item.itemInfo()) + ' ' + NameOf(item.rarityInfo()); }

bool InventoryFuseController::CanFuseWith(const IInventoryItem& item, const IInventoryItem& other) {
    return &item != &other && item.rarityInfo() == other.rarityInfo() && item.itemInfo() == other.itemInfo();
}

void InventoryFuseController::UpdateFuseList(const std::vector<ItemPtr>& allItems) {
    _readyToFuse.clear();
    auto* balance = AppComponentRegistry::Get<InventoryBalanceContainer>();
    if (!balance) return;
    std::map<std::pair<const void*, const void*>, int32_t> amounts;
    auto amountOf = [&](const ItemPtr& item) -> int32_t& { return amounts[{item->itemInfo(), item->rarityInfo()}]; };
    for (auto& item : allItems) ++amountOf(item);
    for (auto& item : allItems)
        if (amountOf(item) > InventoryBalanceContainer::FuseItemCount && balance->CanFuse(*item)) _readyToFuse.insert(item.get());
    MarkAsChanged();
}

std::vector<ItemPtr> InventoryFuseController::FindFuseList(const IInventoryItem& target) const {
    std::vector<ItemPtr> found;
    for (auto& item : AppComponentRegistry::Get<InventoryController>()->GetAllItems())
        if (CanFuseWith(target, *item)) found.push_back(item);
    return found;
}

bool InventoryFuseController::IsCorrectFuseInput(const ItemPtr& target, const std::vector<ItemPtr>& fuseList) const {
    auto* balance = AppComponentRegistry::Get<InventoryBalanceContainer>();
    auto* inventory = AppComponentRegistry::Get<InventoryController>();
    if (!balance || !target || !balance->CanFuse(*target)) {
        DebugUtils::LogFormat(DebugLevel::Error, "Can't fuse {0}", target ? Describe(*target) : "nothing");
        return false;
    }
    if (fuseList.size() != InventoryBalanceContainer::FuseItemCount) {
        DebugUtils::LogFormat(DebugLevel::Error, "Wrong amount of items to fuse {0}/{1}", fuseList.size(),
                              InventoryBalanceContainer::FuseItemCount);
        return false;
    }
    std::set<const IInventoryItem*> different{target.get()};
    bool fits = inventory->IsOwned(*target);
    for (auto& item : fuseList)
        fits = fits && CanFuseWith(*item, *target) && inventory->IsOwned(*item) && different.insert(item.get()).second;
    if (!fits) DebugUtils::LogFormat(DebugLevel::Error, "Wrong items to fuse");
    return fits;
}

ItemPtr InventoryFuseController::CreateFuseResultItem(const IInventoryItem& target) const {
    auto* rarity = Rarities::Next(*target.rarityInfo());
    auto* part = dynamic_cast<const BaseCharacterPart*>(&target);
    if (!rarity)
        DebugUtils::LogFormat(DebugLevel::Error, "Max rarity reached");
    else if (dynamic_cast<const VirtualInventoryItem*>(&target))
        return CreateItem<VirtualInventoryItem>(part->basePartInfo, rarity);
    else if (dynamic_cast<const Weapons::CharacterWeapon*>(&target))
        return CreateItem<Weapons::CharacterWeapon>(part->basePartInfo, rarity);
    else
        DebugUtils::LogFormat(DebugLevel::Error, "Unknown type of item {0}", Describe(target));
    return nullptr;
}

bool InventoryFuseController::AutoFuseItem(const ItemPtr& target) {
    auto list = FindFuseList(*target);
    if (list.size() > InventoryBalanceContainer::FuseItemCount) list.resize(InventoryBalanceContainer::FuseItemCount);
    return FuseItems(target, list);
}

bool InventoryFuseController::FuseItems(const ItemPtr& target, const std::vector<ItemPtr>& fuseList) {
    auto* inventory = AppComponentRegistry::Get<InventoryController>();
    auto resultItem = IsCorrectFuseInput(target, fuseList) ? CreateFuseResultItem(*target) : nullptr;
    if (!resultItem) return false;
    auto step = Make<ActionQueue::Steps::FuseStep>();
    step->resultItem = resultItem;
    step->fuseList = {target};
    step->fuseList.insert(step->fuseList.end(), fuseList.begin(), fuseList.end());
    for (auto* slot : {inventory->GetEquippedSlot(*target), inventory->FirstSlotWith(fuseList)}) {
        if (!slot || step->equip) continue;
        step->equip = true;
        step->equipSlotInfo = slot->slotInfo;
        step->equipSlotIndex = slot->index;
    }

    auto transaction = AppTransaction::Create("Fuse", NameOf(resultItem->itemInfo()) + '_' + NameOf(resultItem->rarityInfo()));
    inventory->ReleaseFuseResult(*step, *transaction);
    auto count = [&](const IInventoryItem& item, float change) {
        AppTransactionUtils::AddResourceChange(*transaction, Format("{0}_Item", NameOf(item.rarityInfo())), change);
        AppTransactionUtils::AddResourceChange(*transaction, Format("{0}_{1}_Item", NameOf(item.slotInfo()), NameOf(item.rarityInfo())),
                                               change);
    };
    for (auto& item : step->fuseList) count(*item, -1);
    count(*resultItem, 1);
    ActionQueue::ActionQueueUtils::QueueSteps({step}, *transaction);
    transaction->Complete();
    return true;
}

void InventoryFuseController::ShowFuse(InvnetoryFuseResult& fuseResult, const Callback<>& callback) {
    auto* form = DB::DBList::GetItem<GUI::GUIMap>().fuseResultFormInfo;
    if (!form) return callback();
    auto arguments = Forms::GUIFormArgArray::Create();
    arguments->Add("item", ToValue(&fuseResult));
    ActionQueue::ActionQueueStepUtils::ShowStepForm(*form, arguments, callback);
}
void InventoryFuseController::CloseFuse() {
    if (auto* form = DB::DBList::GetItem<GUI::GUIMap>().fuseResultFormInfo) Forms::GUIFormManagerUtils::SimpleClose(*form, true);
}

KORVASTEL_JSON(InvnetoryFuseResult) {
    json.Key("resultItem", &InvnetoryFuseResult::resultItem);
    json.Key("fuseItems", &InvnetoryFuseResult::fuseList);
    json.Key("equip", &InvnetoryFuseResult::equip);
    json.Key("equipSlot", &InvnetoryFuseResult::equipSlotInfo);
    json.Key("equipSlotIndex", &InvnetoryFuseResult::equipSlotIndex);
}
KORVASTEL_TYPE(InventoryFuseController, "Korvastel.KX") {}
KORVASTEL_TYPE(InvnetoryFuseResult, "Korvastel.KX") {}

} // namespace Korvastel::KX::Inventory

namespace Korvastel::KX::ActionQueue::Steps {

void FuseStep::Start(const Callback<>& callback) {
    if (auto* controller = AppComponentRegistry::Get<Inventory::InventoryFuseController>())
        controller->ShowFuse(*this, callback);
    else
        callback();
}
void FuseStep::Clear() {
    if (auto* controller = AppComponentRegistry::Get<Inventory::InventoryFuseController>()) controller->CloseFuse();
}

KORVASTEL_JSON(FuseStep) {
    json.Name("fuse");
    json.Base<Inventory::InvnetoryFuseResult>();
}
KORVASTEL_TYPE(FuseStep, "Korvastel.KX") {}

} // namespace Korvastel::KX::ActionQueue::Steps
