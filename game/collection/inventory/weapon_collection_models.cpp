// What the album of weapons shows.
#include "framework/ui/binding_forms/binding/data_receiver.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/collection/inventory/inventory_controller.h"

namespace Korvastel::KX::Inventory {

using Forms::Binding::ItemModelIChangeable;
using Weapons::CharacterWeaponTypeInfo;

class ItemModelInventoryWeaponCollectionBonus : public ItemModelIChangeable {
public:
    using Level = InventoryWeaponCollectionBonus::Level;
    InventoryWeaponCollectionBonus* collectionBonus() const { return GetItem<InventoryWeaponCollectionBonus>(); }
    CharacterWeaponTypeInfo* weaponTypeInfo() const { return collectionBonus() ? collectionBonus()->typeInfo : nullptr; }
    std::vector<std::shared_ptr<InventoryWeaponCollectionItem>> collectionItems() const {
        return collectionBonus() ? collectionBonus()->collectionItems : std::vector<std::shared_ptr<InventoryWeaponCollectionItem>>();
    }
    int32_t collectedItemCount() const { return collectionBonus() ? collectionBonus()->collectedItemCount() : 0; }
    bool hasCollectedItems() const { return collectedItemCount() > 0; }
    int32_t totalItemCount() const { return static_cast<int32_t>(collectionItems().size()); }
    Level currentBonusLevel() const { return collectionBonus() ? collectionBonus()->currentBonusLevel() : nullptr; }
    bool hasBonus() const { return currentBonusLevel() != nullptr; }
    Level nextBonusLevel() const { return collectionBonus() ? collectionBonus()->nextBonusLevel() : nullptr; }
    bool hasNextBonus() const { return nextBonusLevel() != nullptr; }
};
KORVASTEL_TYPE(ItemModelInventoryWeaponCollectionBonus, "Korvastel.KX") {
    using Model = ItemModelInventoryWeaponCollectionBonus;
    type.Property("collectionBonus", &Model::collectionBonus);
    type.Property("weaponTypeInfo", &Model::weaponTypeInfo);
    type.Property("collectionItems", &Model::collectionItems);
    type.Property("collectedItemCount", &Model::collectedItemCount);
    type.Property("hasCollectedItems", &Model::hasCollectedItems);
    type.Property("totalItemCount", &Model::totalItemCount);
    type.Property("currentBonusLevel", &Model::currentBonusLevel);
    type.Property("hasBonus", &Model::hasBonus);
    type.Property("nextBonusLevel", &Model::nextBonusLevel);
    type.Property("hasNextBonus", &Model::hasNextBonus);
}

class ItemModelInventoryWeaponCollectionBonusLevel : public Binding::ItemModel {
public:
    InventoryWeaponCollectionBonusLevel* bonusLevel() const { return GetItem<InventoryWeaponCollectionBonusLevel>(); }
    int32_t level() const { return bonusLevel() ? bonusLevel()->level : 0; }
    std::vector<std::shared_ptr<Stats::CustomVisualStat>> stats() const {
        return ToVisualStats(bonusLevel() ? bonusLevel()->stats : ItemStats());
    }
    bool hasStats() const {
        return bonusLevel() &&
               std::any_of(bonusLevel()->stats.begin(), bonusLevel()->stats.end(), [](auto& stat) { return stat->amount > 0; });
    }
};
KORVASTEL_TYPE(ItemModelInventoryWeaponCollectionBonusLevel, "Korvastel.KX") {
    type.Property("bonusLevel", &ItemModelInventoryWeaponCollectionBonusLevel::bonusLevel);
    type.Property("level", &ItemModelInventoryWeaponCollectionBonusLevel::level);
    type.Property("stats", &ItemModelInventoryWeaponCollectionBonusLevel::stats);
    type.Property("hasStats", &ItemModelInventoryWeaponCollectionBonusLevel::hasStats);
}

class ItemModelWeaponCollectionItem : public ItemModelIChangeable {
public:
    InventoryWeaponCollectionItem* collectionItem() const { return GetItem<InventoryWeaponCollectionItem>(); }
};
KORVASTEL_TYPE(ItemModelWeaponCollectionItem, "Korvastel.KX") {
    type.Property("collectionItem", &ItemModelWeaponCollectionItem::collectionItem);
}

class ItemModelInventoryWeaponCollectionItem : public ItemModelWeaponCollectionItem {
public:
    std::shared_ptr<Weapons::CharacterWeapon> previewItem() const { return collectionItem() ? collectionItem()->previewItem : nullptr; }
    bool isCollected() const { return collectionItem() && collectionItem()->inventoryItem; }
};
KORVASTEL_TYPE(ItemModelInventoryWeaponCollectionItem, "Korvastel.KX") {
    type.Property("collectionItem", &ItemModelInventoryWeaponCollectionItem::collectionItem);
    type.Property("previewItem", &ItemModelInventoryWeaponCollectionItem::previewItem);
    type.Property("isCollected", &ItemModelInventoryWeaponCollectionItem::isCollected);
}

// The bonus of a weapon type that a screen has the item of.
class DataTranslatorWeaponCollectionBonus : public Binding::DataTranslator {
public:
    Delegates::PropertyDelegate weaponTypeProperty;
    std::shared_ptr<InventoryWeaponCollectionBonus> collectionBonus() const { return _collectionBonus; }
    void OnSwitchOn() override {
        DataTranslator::OnSwitchOn();
        AppComponentChanges::Subscribe<InventoryController>({this, &DataTranslatorWeaponCollectionBonus::UpdateReceiver});
    }
    void OnSwitchOff() override {
        AppComponentChanges::Unsubscribe<InventoryController>({this, &DataTranslatorWeaponCollectionBonus::UpdateReceiver});
    }
private:
    bool Init() override { return weaponTypeProperty.Initialize<CharacterWeaponTypeInfo*>(); }
    void GetDataSources(Binding::DataSourceList& sources) override { sources.Add(weaponTypeProperty); }
    bool PrepareData() override {
        auto* collection = AppComponentRegistry::Get<InventoryWeaponCollectionController>();
        _collectionBonus = collection ? collection->GetCollectionBonus(weaponTypeProperty.GetValue<CharacterWeaponTypeInfo*>()) : nullptr;
        return true;
    }
    std::shared_ptr<InventoryWeaponCollectionBonus> _collectionBonus;
};
KORVASTEL_TYPE(DataTranslatorWeaponCollectionBonus, "Korvastel.KX") {
    type.Field("_weaponTypeProperty", &DataTranslatorWeaponCollectionBonus::weaponTypeProperty).NotNull();
    type.Property("collectionBonus", &DataTranslatorWeaponCollectionBonus::collectionBonus);
}

} // namespace Korvastel::KX::Inventory
