#include "game/collection/inventory/inventory_equipment.h"
#include "engine/scene/guard.h"
#include "framework/content/components/base_app_component.h"
#include "framework/content/database/json_db_item.h"
#include "framework/core/text/string_utils.h"
#include "game/characters/setup/weapon.h"
#include "game/collection/items/inventory_balance.h"

namespace Korvastel::KX::Inventory {

using Characters::CharacterInfo;
using Characters::CharacterPartInfo;
using Characters::CharacterPartSlotInfo;
using DB::Json::JsonDBItemUtils;

std::vector<ItemPtr> InventoryEquipment::items() const {
    std::vector<ItemPtr> items;
    for (auto& entry : _entries) items.push_back(entry.inventoryItem);
    return items;
}
ItemPtr InventoryEquipment::GetEquippedItem(const CharacterPartSlotInfo* slotInfo, int32_t index) const {
    for (auto& entry : _entries)
        if (entry.slotInfo == slotInfo && entry.slotIndex == index) return entry.inventoryItem;
    return nullptr;
}
void InventoryEquipment::SetEquippedItem(CharacterPartSlotInfo* slotInfo, int32_t index, ItemPtr item) {
    auto at =
        std::find_if(_entries.begin(), _entries.end(), [&](auto& entry) { return entry.slotInfo == slotInfo && entry.slotIndex == index; });
    if (at == _entries.end()) {
        if (item) _entries.push_back({slotInfo, index, std::move(item)});
    } else if (item)
        at->inventoryItem = std::move(item);
    else
        _entries.erase(at);
}
void InventoryEquipment::AddEquippedItem(ItemPtr item) {
    auto* slotInfo = item->slotInfo();
    auto index = std::count_if(_entries.begin(), _entries.end(), [&](auto& entry) { return entry.slotInfo == slotInfo; });
    SetEquippedItem(slotInfo, static_cast<int32_t>(index), std::move(item));
}
const InventoryEquipment::SlotEquipment* InventoryEquipment::GetEquippedSlot(const IInventoryItem& item) const {
    for (auto& entry : _entries)
        if (entry.inventoryItem.get() == &item) return &entry;
    return nullptr;
}

static std::vector<ItemPtr> CreateDefaultItems() {
    std::vector<ItemPtr> items;
    auto* balance = AppComponentRegistry::Get<InventoryBalanceContainer>();
    if (!balance) return items;
    for (auto& row : balance->GetItems()) {
        if (!row.isDefault) continue;
        if (auto* weapon = Cast<Weapons::CharacterWeaponInfo>(row.itemInfo))
            items.push_back(CreateItem<Weapons::CharacterWeapon>(weapon, row.rarityInfo));
        else if (auto* info = Cast<CharacterPartInfo>(row.itemInfo))
            items.push_back(CreateItem<VirtualInventoryItem>(info, row.rarityInfo));
    }
    return items;
}
ItemPtr InventoryEquipment::CreateDefaultItem(const CharacterPartSlotInfo& slotInfo) {
    auto items = CreateDefaultItems();
    auto at = std::ranges::find_if(items, [&](auto& item) { return item->slotInfo() == &slotInfo; });
    return at == items.end() ? nullptr : *at;
}
void InventoryEquipment::CreateDefaultEquipment() {
    _entries.clear();
    characterInfo = _defaultCharacterInfo = nullptr;
    auto* balance = AppComponentRegistry::Get<InventoryBalanceContainer>();
    if (!balance) return;
    for (auto& character : balance->GetCharacters()) {
        if (!character.isDefault) continue;
        characterInfo = _defaultCharacterInfo = DB::DBList::GetItem<CharacterInfo>(character.characterId);
        break;
    }
    for (auto& item : CreateDefaultItems()) AddEquippedItem(std::move(item));
}

void InventoryEquipment::Clear() {
    characterInfo = nullptr;
    _entries.clear();
}
void InventoryEquipment::Reload(const HashPtr& data) {
    CreateDefaultEquipment();
    if (data->Find("character")) characterInfo = JsonDBItemUtils::GetDBItem<CharacterInfo>(data, "character");
    if (!data->Find("items")) return;
    _entries.clear();
    for (auto& item : _itemList->ReadItems(data, "items")) AddEquippedItem(std::move(item));
}
void InventoryEquipment::Write(const HashPtr& data) const {
    JsonDBItemUtils::Set(data, "character", characterInfo);
    InventoryItemList::WriteItems(items(), data, "items");
}

bool IsShownBefore(const ItemPtr& item, const ItemPtr& other) {
    if (item->rarityInfo()->index != other->rarityInfo()->index) return item->rarityInfo()->index > other->rarityInfo()->index;
    auto order = [](auto& thing) { return thing->slotInfo() ? thing->slotInfo()->order : 0; };
    if (order(item) != order(other)) return order(item) < order(other);
    if (item->itemInfo() != other->itemInfo()) return Utils::StringUtils::Compare(item->itemInfo()->name(), other->itemInfo()->name()) < 0;
    return Utils::StringUtils::Compare(item->id(), other->id()) < 0;
}

std::vector<ItemPtr> InventorySlot::GetAllItems() const {
    std::vector<ItemPtr> items;
    if (auto equipped = equippedItem()) items.push_back(equipped);
    items.insert(items.end(), _items.begin(), _items.end());
    return items;
}
void InventorySlot::Reset() {
    _items.clear();
    for (auto& item : _itemList->items())
        if (item->slotInfo() == slotInfo) _items.push_back(item);
    std::ranges::stable_sort(_items, &IsShownBefore);
}

void InventorySlotList::CreateSlots() {
    _slots.clear();
    for (auto* slotInfo : DB::DBList::GetItems<CharacterPartSlotInfo>())
        _slots.push_back(Make<InventorySlot>(_equipment, _itemList, *slotInfo, 0));
    std::stable_sort(_slots.begin(), _slots.end(), [](auto& a, auto& b) { return a->slotInfo->order < b->slotInfo->order; });
    for (auto& slot : _slots) slot->Reset();
}
InventorySlot* InventorySlotList::Find(const CharacterPartSlotInfo* slotInfo, int32_t index) const {
    for (auto& slot : _slots)
        if (slot->slotInfo == slotInfo && slot->index == index) return slot.get();
    return nullptr;
}
InventorySlot* InventorySlotList::GetEquippedSlot(const IInventoryItem& item) const {
    auto* entry = _equipment.GetEquippedSlot(item);
    return entry ? Find(entry->slotInfo, entry->slotIndex) : nullptr;
}
void InventorySlotList::Update(const CharacterPartSlotInfo* slotInfo) {
    std::vector<std::shared_ptr<InventorySlot>> changed;
    std::ranges::copy_if(_slots, std::back_inserter(changed), [&](auto& slot) { return !slotInfo || slot->slotInfo == slotInfo; });
    for (auto& slot : changed) slot->Reset();
    GuardEach(changed, "changed", [](auto& slot) { slot.MarkAsChanged(); });
}

} // namespace Korvastel::KX::Inventory
