#pragma once
#include "game/characters/setup/weapon.h"
#include "game/collection/inventory/inventory_equipment.h"
#include "game/collection/items/inventory_balance.h"

namespace Korvastel::KX::Inventory {

// A weapon in one rarity, as the album shows it.
class InventoryWeaponCollectionItem : public Object, public virtual IChangeable {
public:
    Weapons::CharacterWeaponInfo* weaponInfo = nullptr;
    RarityInfo* rarityInfo = nullptr;
    std::shared_ptr<Weapons::CharacterWeapon> previewItem; // nobody owns it
    ItemPtr inventoryItem; // the player's; none while he lacks one
};

struct InventoryWeaponCollectionBonusLevel : Object {
    int32_t level = 0; // weapons
    ItemStats stats;
};

// What the weapons of one type give together.
class InventoryWeaponCollectionBonus : public Object, public virtual IChangeable {
public:
    Weapons::CharacterWeaponTypeInfo* typeInfo = nullptr;
    std::vector<std::shared_ptr<InventoryWeaponCollectionItem>> collectionItems;
    std::vector<std::shared_ptr<InventoryWeaponCollectionBonusLevel>> levels;
    using Level = std::shared_ptr<InventoryWeaponCollectionBonusLevel>;
    int32_t collectedItemCount() const;
    Level currentBonusLevel() const; // the last that asks for no more weapons than the player has
    Level nextBonusLevel() const; // the nearest that he can still reach
};

// The album of all weapons that the balance knows. An app component.
class InventoryWeaponCollectionController : public Object, public virtual IChangeable {
public:
    InventoryWeaponCollectionController(InventoryItemList& itemList, InventoryEquipment& equipment)
        : _itemList(&itemList), _equipment(&equipment) {}
    const std::vector<std::shared_ptr<InventoryWeaponCollectionItem>>& items() const { return _items; }
    const std::vector<std::shared_ptr<InventoryWeaponCollectionBonus>>& collectionBonuses() const { return _collectionBonuses; }
    const ItemStats& commonStats() const { return _commonStats; } // that are given now, but for the damage of one type only
    std::shared_ptr<InventoryWeaponCollectionBonus> GetCollectionBonus(const Weapons::CharacterWeaponTypeInfo* weaponTypeInfo) const;
    void InitializeCollection();
    void UpdateInventoryItems(); // after the player got or gave away something
    void Clear();
private:
    InventoryWeaponCollectionBonus& GetOrCreateBonus(Weapons::CharacterWeaponTypeInfo* weaponTypeInfo);
    ItemPtr FindInventoryItem(const InventoryWeaponCollectionItem& collectionItem) const;
    Ref<InventoryItemList> _itemList;
    Ref<InventoryEquipment> _equipment;
    std::vector<std::shared_ptr<InventoryWeaponCollectionItem>> _items;
    std::vector<std::shared_ptr<InventoryWeaponCollectionBonus>> _collectionBonuses;
    ItemStats _commonStats;
};

// Adds what the album gives to a character.
class WeaponCollectionStatSource : public Object, public virtual Stats::IStatSource {
public:
    void Apply(Stats::IAdvancedStatContainer& statContainer) override;
};

} // namespace Korvastel::KX::Inventory
