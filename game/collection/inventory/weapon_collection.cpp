#include "game/collection/inventory/weapon_collection.h"
#include "framework/content/components/base_app_component.h"
#include "game/app/logging/debug_utils.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Inventory {

using Weapons::CharacterWeaponInfo;
using Weapons::CharacterWeaponTypeInfo;

int32_t InventoryWeaponCollectionBonus::collectedItemCount() const {
    return static_cast<int32_t>(
        std::count_if(collectionItems.begin(), collectionItems.end(), [](auto& item) { return item->inventoryItem != nullptr; }));
}
InventoryWeaponCollectionBonus::Level InventoryWeaponCollectionBonus::currentBonusLevel() const {
    auto at = std::find_if(levels.rbegin(), levels.rend(), [count = collectedItemCount()](auto& level) { return level->level <= count; });
    return at == levels.rend() ? nullptr : *at;
}
InventoryWeaponCollectionBonus::Level InventoryWeaponCollectionBonus::nextBonusLevel() const {
    Level next;
    int32_t count = collectedItemCount(), total = static_cast<int32_t>(collectionItems.size());
    for (auto& level : levels)
        if (level->level > count && level->level <= total && (!next || level->level < next->level)) next = level;
    return next;
}

std::shared_ptr<InventoryWeaponCollectionBonus> InventoryWeaponCollectionController::GetCollectionBonus(
    const CharacterWeaponTypeInfo* weaponTypeInfo) const {
    for (auto& bonus : _collectionBonuses)
        if (bonus->typeInfo == weaponTypeInfo) return bonus;
    return nullptr;
}
InventoryWeaponCollectionBonus& InventoryWeaponCollectionController::GetOrCreateBonus(CharacterWeaponTypeInfo* weaponTypeInfo) {
    if (auto known = GetCollectionBonus(weaponTypeInfo)) return *known;
    auto& bonus = *_collectionBonuses.emplace_back(Make<InventoryWeaponCollectionBonus>());
    bonus.typeInfo = weaponTypeInfo;
    bonus.levels.push_back(Make<InventoryWeaponCollectionBonusLevel>());
    return bonus;
}

void InventoryWeaponCollectionController::Clear() {
    _items.clear();
    _collectionBonuses.clear();
    _commonStats.clear();
}
void InventoryWeaponCollectionController::InitializeCollection() {
    Clear();
    auto* balance = AppComponentRegistry::Get<InventoryBalanceContainer>();
    if (!balance) return;
    for (auto& collection : balance->GetWeaponCollections())
        for (auto& row : collection.levels) {
            auto level = Make<InventoryWeaponCollectionBonusLevel>();
            level->level = row.level;
            level->stats = row.stats;
            GetOrCreateBonus(collection.weaponTypeInfo).levels.push_back(level);
        }
    for (auto& row : balance->GetItems()) {
        auto* weaponInfo = Cast<CharacterWeaponInfo>(row.itemInfo);
        if (!weaponInfo) continue;
        auto& item = _items.emplace_back(Make<InventoryWeaponCollectionItem>());
        item->weaponInfo = weaponInfo;
        item->rarityInfo = row.rarityInfo;
        item->previewItem = CreateItem<Weapons::CharacterWeapon>(weaponInfo, row.rarityInfo);
        GetOrCreateBonus(weaponInfo->weaponTypeInfo).collectionItems.push_back(item);
    }
}

ItemPtr InventoryWeaponCollectionController::FindInventoryItem(const InventoryWeaponCollectionItem& collectionItem) const {
    auto find = [&](const std::vector<ItemPtr>& items) -> ItemPtr {
        for (auto& item : items)
            if (item->itemInfo() == collectionItem.weaponInfo && item->rarityInfo() == collectionItem.rarityInfo) return item;
        return nullptr;
    };
    auto ready = find(_itemList->items());
    return ready ? ready : find(_equipment->items());
}
void InventoryWeaponCollectionController::UpdateInventoryItems() {
    _commonStats.clear();
    for (auto& item : std::vector(_items)) {
        item->inventoryItem = FindInventoryItem(*item);
        item->MarkAsChanged();
    }
    auto& weaponStats = Stats::StatUtils::Map().weaponStats;
    for (auto& bonus : _collectionBonuses)
        if (auto level = bonus->currentBonusLevel())
            for (auto& stat : level->stats)
                if (stat->amount > 0 && std::none_of(weaponStats.begin(), weaponStats.end(),
                                                     [&](auto& stats) { return stats.damageAmplifierInfo == stat->statInfo; }))
                    _commonStats.push_back(stat);
    for (auto& bonus : std::vector(_collectionBonuses)) bonus->MarkAsChanged();
}

void WeaponCollectionStatSource::Apply(Stats::IAdvancedStatContainer& statContainer) {
    auto* collection = AppComponentRegistry::Get<InventoryWeaponCollectionController>();
    if (!collection) return DebugUtils::LogFormat(DebugLevel::Warning, "No InventoryWeaponCollectionController");
    for (auto& bonus : collection->collectionBonuses())
        if (auto level = bonus->currentBonusLevel())
            for (auto& stat : level->stats) Stats::StatUtils::AddModifier(statContainer, stat->statInfo, stat->amount, stat->modifierOrder);
}

KORVASTEL_TYPE(InventoryWeaponCollectionController, "Korvastel.KX") {}
KORVASTEL_TYPE(InventoryWeaponCollectionItem, "Korvastel.KX") {}
KORVASTEL_TYPE(InventoryWeaponCollectionBonus, "Korvastel.KX") {}
KORVASTEL_TYPE(InventoryWeaponCollectionBonusLevel, "Korvastel.KX") {}

} // namespace Korvastel::KX::Inventory
