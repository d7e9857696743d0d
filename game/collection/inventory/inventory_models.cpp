// What the screens of the collection show, and what their controls do.
#include "framework/ui/binding_forms/binding/data_receiver.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/app/gui/following.h"
#include "game/collection/inventory/disassembling.h"
#include "game/collection/inventory/inventory_controller.h"

namespace Korvastel::KX::Inventory {

using Forms::Binding::ItemModelIChangeable;
using GUI::Following;

static InventoryController* Controller() { return AppComponentRegistry::Get<InventoryController>(); }
static bool IsReadyToFuse(const IInventoryItem& item) {
    auto* fuseController = AppComponentRegistry::Get<InventoryFuseController>();
    return fuseController && fuseController->IsReadyToFuse(item);
}
static bool IsNew(const IInventoryItem& item) { return Controller() && Controller()->IsNew(item); }
template<class Items, class Test> static bool Any(const Items& items, Test&& test) {
    return std::any_of(items.begin(), items.end(), [&](auto& item) { return test(*item); });
}

class ItemModelFuseResult : public Binding::ItemModel {
public:
    InventoryFuseResult* fuseResult() const { return GetItem<InventoryFuseResult>(); }
    std::vector<ItemPtr> fuseList() const { return fuseResult() ? fuseResult()->fuseList : std::vector<ItemPtr>(); }
    ItemPtr resultItem() const { return fuseResult() ? fuseResult()->resultItem : nullptr; }
    RarityInfo* fuseRarityInfo() const {
        auto list = fuseList();
        auto item = !list.empty() && list[0] ? list[0] : resultItem();
        return item ? item->rarityInfo() : nullptr;
    }
};
KORVASTEL_TYPE(ItemModelFuseResult, "Korvastel.KX") {
    type.Property("fuseResult", &ItemModelFuseResult::fuseResult);
    type.Property("fuseList", &ItemModelFuseResult::fuseList);
    type.Property("resultItem", &ItemModelFuseResult::resultItem);
    type.Property("fuseRarityInfo", &ItemModelFuseResult::fuseRarityInfo);
}

class ItemModelIInventoryItem : public ItemModelIChangeable {
public:
    IInventoryItem* inventoryItem() const { return GetItem<IInventoryItem>(); }
    DB::IDBItem* itemInfo() const { return inventoryItem() ? inventoryItem()->itemInfo() : nullptr; }
    RarityInfo* rarityInfo() const { return inventoryItem() ? inventoryItem()->rarityInfo() : nullptr; }
    Characters::CharacterPartSlotInfo* slotInfo() const { return inventoryItem() ? inventoryItem()->slotInfo() : nullptr; }
    ItemStats stats() const {
        auto* provider = AppComponentRegistry::Get<AppInventoryItemStatsProvider>();
        auto stats = provider && inventoryItem() ? provider->GetMenuVisualStats(*inventoryItem()) : ItemStats();
        std::erase_if(stats, [](auto& stat) { return stat->isHidden; });
        return stats;
    }
    ItemFeats feats() const {
        auto* provider = AppComponentRegistry::Get<AppInventoryItemStatsProvider>();
        return provider && inventoryItem() ? provider->GetFeats(*inventoryItem()) : ItemFeats();
    }
    std::vector<std::shared_ptr<Stats::CustomVisualStat>> visualStats() const { return ToVisualStats(stats()); }
};
KORVASTEL_TYPE(ItemModelIInventoryItem, "Korvastel.KX") {
    type.Property("inventoryItem", &ItemModelIInventoryItem::inventoryItem);
    type.Property("itemInfo", &ItemModelIInventoryItem::itemInfo);
    type.Property("rarityInfo", &ItemModelIInventoryItem::rarityInfo);
    type.Property("slotInfo", &ItemModelIInventoryItem::slotInfo);
    type.Property("stats", &ItemModelIInventoryItem::stats);
    type.Property("feats", &ItemModelIInventoryItem::feats);
    type.Property("visualStats", &ItemModelIInventoryItem::visualStats);
}

class ItemModelVirtualInventoryItem : public ItemModelIChangeable {
public:
    VirtualInventoryItem* virtualItem() const { return GetItem<VirtualInventoryItem>(); }
    VirtualInventoryItemInfo* itemInfo() const {
        return virtualItem() ? Cast<VirtualInventoryItemInfo>(virtualItem()->basePartInfo) : nullptr;
    }
};
KORVASTEL_TYPE(ItemModelVirtualInventoryItem, "Korvastel.KX") {
    type.Property("virtualItem", &ItemModelVirtualInventoryItem::virtualItem);
    type.Property("itemInfo", &ItemModelVirtualInventoryItem::itemInfo);
}

class ItemModelIInventoryItemMenu : public Following<Following<ItemModelIChangeable, InventoryController>, InventoryDisassembleManager> {
public:
    ItemPtr inventoryItem() const { return FromValue<ItemPtr>(item()); }
    bool canFuse() const { return inventoryItem() && IsReadyToFuse(*inventoryItem()); }
    bool isNew() const { return inventoryItem() && IsNew(*inventoryItem()); }
    bool canDisassemble() const {
        return inventoryItem() && disassembleManager() && disassembleManager()->CanDisassemble(*inventoryItem());
    }
    std::string disassembleRewardId() const {
        return inventoryItem() && disassembleManager() ? disassembleManager()->GetRewardId(*inventoryItem()) : std::string();
    }
    void Fuse() {
        auto* fuseController = AppComponentRegistry::Get<InventoryFuseController>();
        if (fuseController && inventoryItem()) fuseController->AutoFuseItem(inventoryItem());
    }
    void Disassemble() {
        if (disassembleManager() && inventoryItem()) disassembleManager()->Disassemble(inventoryItem());
    }
    void ClearNewStatus() {
        if (Controller() && inventoryItem()) Controller()->ClearNewStatus({inventoryItem()});
    }
    void Sell() {} // screens have a button for it, but nobody buys
private:
    static InventoryDisassembleManager* disassembleManager() { return AppComponentRegistry::Get<InventoryDisassembleManager>(); }
};
KORVASTEL_TYPE(ItemModelIInventoryItemMenu, "Korvastel.KX") {
    type.Property("inventoryItem", &ItemModelIInventoryItemMenu::inventoryItem);
    type.Property("canFuse", &ItemModelIInventoryItemMenu::canFuse);
    type.Property("isNew", &ItemModelIInventoryItemMenu::isNew);
    type.Property("canDisassemble", &ItemModelIInventoryItemMenu::canDisassemble);
    type.Property("disassembleRewardId", &ItemModelIInventoryItemMenu::disassembleRewardId);
    type.Method("Fuse", &ItemModelIInventoryItemMenu::Fuse);
    type.Method("Disassemble", &ItemModelIInventoryItemMenu::Disassemble);
    type.Method("ClearNewStatus", &ItemModelIInventoryItemMenu::ClearNewStatus);
    type.Method("Sell", &ItemModelIInventoryItemMenu::Sell);
}

class ItemModelInventoryCharacter : public ItemModelIChangeable, public virtual Subscriptions::ISubscriber<InventoryCharacter> {
public:
    Event<> levelUp;
    InventoryCharacter* inventoryCharacter() const { return GetItem<InventoryCharacter>(); }
    CharacterInfo* characterInfo() const { return inventoryCharacter() ? inventoryCharacter()->characterInfo : nullptr; }
    std::shared_ptr<Characters::CompleteCharacter> completeCharacter() const {
        return inventoryCharacter() ? inventoryCharacter()->character() : nullptr;
    }
    std::vector<std::shared_ptr<Stats::MenuStat>> selfStats() const {
        return inventoryCharacter() ? inventoryCharacter()->selfStats : std::vector<std::shared_ptr<Stats::MenuStat>>();
    }
    bool isUnlocked() const { return inventoryCharacter() && inventoryCharacter()->isUnlocked; }
    int32_t level() const { return inventoryCharacter() ? inventoryCharacter()->level : 0; }
    bool hasMoreLevels() const { return inventoryCharacter() && inventoryCharacter()->hasMoreLevels; }
    std::shared_ptr<IPrice> upgradePrice() const { return inventoryCharacter() ? inventoryCharacter()->upgradePrice : nullptr; }
    std::shared_ptr<Shop::CharacterShopItem> shopItem() const { return inventoryCharacter() ? inventoryCharacter()->shopItem : nullptr; }
    DB::IDBItem* bonusInfo() const { return inventoryCharacter() ? inventoryCharacter()->bonusInfo : nullptr; }
    std::shared_ptr<IPrice> unlockPrice() const { return shopItem() ? shopItem()->price() : nullptr; }
    bool hasBonus() const { return bonusInfo(); }
    using ItemModelIChangeable::Subscribe;
    using ItemModelIChangeable::Unsubscribe;
    void Subscribe(InventoryCharacter* character) override { character->levelUp.Add({this, &ItemModelInventoryCharacter::OnLevelUp}); }
    void Unsubscribe(InventoryCharacter* character) override { character->levelUp.Remove({this, &ItemModelInventoryCharacter::OnLevelUp}); }
protected:
    void InitializeSubscribers(Subscribers& subscribers) override {
        ItemModelIChangeable::InitializeSubscribers(subscribers);
        subscribers.push_back(Make<Subscriptions::SubscriberProxy<InventoryCharacter>>(*this));
    }
private:
    void OnLevelUp() { levelUp(); }
};
KORVASTEL_TYPE(ItemModelInventoryCharacter, "Korvastel.KX") {
    type.Property("inventoryCharacter", &ItemModelInventoryCharacter::inventoryCharacter);
    type.Property("characterInfo", &ItemModelInventoryCharacter::characterInfo);
    type.Property("completeCharacter", &ItemModelInventoryCharacter::completeCharacter);
    type.Property("selfStats", &ItemModelInventoryCharacter::selfStats);
    type.Property("isUnlocked", &ItemModelInventoryCharacter::isUnlocked);
    type.Property("level", &ItemModelInventoryCharacter::level);
    type.Property("hasMoreLevels", &ItemModelInventoryCharacter::hasMoreLevels);
    type.Property("upgradePrice", &ItemModelInventoryCharacter::upgradePrice);
    type.Property("shopItem", &ItemModelInventoryCharacter::shopItem);
    type.Property("bonusInfo", &ItemModelInventoryCharacter::bonusInfo);
    type.Property("unlockPrice", &ItemModelInventoryCharacter::unlockPrice);
    type.Property("hasBonus", &ItemModelInventoryCharacter::hasBonus);
    type.Event("levelUp", &ItemModelInventoryCharacter::levelUp);
}

class ItemModelInventoryController : public ItemModelIChangeable {
public:
    InventoryController* controller() const { return GetItem<InventoryController>(); }
    std::shared_ptr<InventoryCharacter> currentCharacter() const { return controller() ? controller()->currentCharacter() : nullptr; }
    void setCurrentCharacter(const std::shared_ptr<InventoryCharacter>& character) {
        if (controller() && character) controller()->SetCharacter(*character);
    }
    std::vector<std::shared_ptr<InventoryCharacter>> characters() const {
        return controller() ? controller()->characters() : std::vector<std::shared_ptr<InventoryCharacter>>();
    }
    bool hasCharacterSelection() const { return characters().size() > 1; }
    std::vector<ItemPtr> inventoryItems() const { return controller() ? controller()->items() : std::vector<ItemPtr>(); }
    std::vector<std::shared_ptr<InventorySlot>> slots() const {
        return controller() ? controller()->slots() : std::vector<std::shared_ptr<InventorySlot>>();
    }
    bool hasFuseItems() const { return controller() && Any(controller()->GetAllItems(), &IsReadyToFuse); }
    bool hasNewItems() const { return controller() && Any(controller()->GetAllItems(), &IsNew); }
    bool hasEmptySlotWithItems() const {
        return Any(slots(), [](auto& slot) { return !slot.equippedItem() && !slot.items().empty(); });
    }
    std::vector<std::shared_ptr<InventoryWeaponCollectionItem>> weaponCollectionItems() const {
        return controller() ? controller()->weaponCollection().items() : std::vector<std::shared_ptr<InventoryWeaponCollectionItem>>();
    }
    std::vector<std::shared_ptr<InventoryWeaponCollectionBonus>> weaponCollectionBonuses() const {
        return controller() ? controller()->weaponCollection().collectionBonuses()
                            : std::vector<std::shared_ptr<InventoryWeaponCollectionBonus>>();
    }
    std::vector<std::shared_ptr<Stats::CustomVisualStat>> collectionBonusCommonStats() const {
        return ToVisualStats(controller() ? controller()->weaponCollection().commonStats() : ItemStats());
    }
    bool hasCollectionBonusStats() const { return controller() && !controller()->weaponCollection().commonStats().empty(); }
    void OpenSlotMenu(InventorySlot* slot) {
        if (controller() && slot) controller()->OpenSlotMenu(*slot);
    }
    void UnlockCharacter(CharacterInfo* characterInfo) {
        if (controller() && characterInfo) controller()->UnlockCharacter(*characterInfo);
    }
    void UpgradeCharacter(CharacterInfo* characterInfo) {
        if (controller() && characterInfo) controller()->UpgradeCharacter(*characterInfo);
    }
};
KORVASTEL_TYPE(ItemModelInventoryController, "Korvastel.KX") {
    type.Property("controller", &ItemModelInventoryController::controller);
    type.Property("currentCharacter", &ItemModelInventoryController::currentCharacter, &ItemModelInventoryController::setCurrentCharacter);
    type.Property("characters", &ItemModelInventoryController::characters);
    type.Property("hasCharacterSelection", &ItemModelInventoryController::hasCharacterSelection);
    type.Property("inventoryItems", &ItemModelInventoryController::inventoryItems);
    type.Property("slots", &ItemModelInventoryController::slots);
    type.Property("hasFuseItems", &ItemModelInventoryController::hasFuseItems);
    type.Property("hasNewItems", &ItemModelInventoryController::hasNewItems);
    type.Property("hasEmptySlotWithItems", &ItemModelInventoryController::hasEmptySlotWithItems);
    type.Property("weaponCollectionItems", &ItemModelInventoryController::weaponCollectionItems);
    type.Property("weaponCollectionBonuses", &ItemModelInventoryController::weaponCollectionBonuses);
    type.Property("collectionBonusCommonStats", &ItemModelInventoryController::collectionBonusCommonStats);
    type.Property("hasCollectionBonusStats", &ItemModelInventoryController::hasCollectionBonusStats);
    type.Method("OpenSlotMenu", &ItemModelInventoryController::OpenSlotMenu);
    type.Method("UnlockCharacter", &ItemModelInventoryController::UnlockCharacter);
    type.Method("UpgradeCharacter", &ItemModelInventoryController::UpgradeCharacter);
}

class ItemModelInventorySlot : public Following<ItemModelIChangeable, InventoryController> {
public:
    InventorySlot* slot() const { return GetItem<InventorySlot>(); }
    Characters::CharacterPartSlotInfo* slotInfo() const { return slot() ? slot()->slotInfo : nullptr; }
    std::vector<ItemPtr> items() const { return slot() ? slot()->items() : std::vector<ItemPtr>(); }
    ItemPtr equippedItem() const { return slot() ? slot()->equippedItem() : nullptr; }
    bool hasEquippedItem() const { return equippedItem() != nullptr; }
    bool hasAnyItem() const { return hasEquippedItem() || (slot() && !slot()->items().empty()); }
    bool mustHave() const { return slotInfo() && slotInfo()->mustHave; }
    bool hasFuseItem() const { return slot() && Any(slot()->GetAllItems(), &IsReadyToFuse); }
    bool hasNewItem() const { return slot() && Any(slot()->GetAllItems(), &IsNew); }
    void Equip(const ItemPtr& item) {
        if (Controller() && slot()) Controller()->EquipItem(*slot(), item);
    }
    void Unequip() {
        if (Controller() && slot()) Controller()->Unequip(*slot());
    }
    void ClearNewStatus() {
        if (Controller() && slot()) Controller()->ClearNewStatus(slot()->GetAllItems());
    }
};
KORVASTEL_TYPE(ItemModelInventorySlot, "Korvastel.KX") {
    type.Property("slot", &ItemModelInventorySlot::slot);
    type.Property("slotInfo", &ItemModelInventorySlot::slotInfo);
    type.Property("items", &ItemModelInventorySlot::items);
    type.Property("equippedItem", &ItemModelInventorySlot::equippedItem);
    type.Property("hasEquippedItem", &ItemModelInventorySlot::hasEquippedItem);
    type.Property("hasAnyItem", &ItemModelInventorySlot::hasAnyItem);
    type.Property("mustHave", &ItemModelInventorySlot::mustHave);
    type.Property("hasFuseItem", &ItemModelInventorySlot::hasFuseItem);
    type.Property("hasNewItem", &ItemModelInventorySlot::hasNewItem);
    type.Method("Equip", &ItemModelInventorySlot::Equip);
    type.Method("Unequip", &ItemModelInventorySlot::Unequip);
    type.Method("ClearNewStatus", &ItemModelInventorySlot::ClearNewStatus);
}

// The player's state of a character that a screen has the content item of.
class DataTranslatorFindInventoryCharacter : public Binding::DataTranslator {
public:
    Delegates::PropertyDelegate source;
    std::shared_ptr<InventoryCharacter> inventoryCharacter() const { return _inventoryCharacter; }
    void OnSwitchOn() override {
        DataTranslator::OnSwitchOn();
        AppComponentChanges::Subscribe<InventoryController>({this, &DataTranslatorFindInventoryCharacter::UpdateReceiver});
    }
    void OnSwitchOff() override {
        AppComponentChanges::Unsubscribe<InventoryController>({this, &DataTranslatorFindInventoryCharacter::UpdateReceiver});
    }
private:
    bool Init() override { return source.Initialize<CharacterInfo*>(); }
    void GetDataSources(Binding::DataSourceList& sources) override { sources.Add(source); }
    bool PrepareData() override {
        auto* info = source.GetValue<CharacterInfo*>();
        return Replace(_inventoryCharacter, Controller() ? Controller()->FindCharacter(info) : nullptr);
    }
    std::shared_ptr<InventoryCharacter> _inventoryCharacter;
};
KORVASTEL_TYPE(DataTranslatorFindInventoryCharacter, "Korvastel.KX") {
    type.Field("_sourceProperty", &DataTranslatorFindInventoryCharacter::source).NotNull();
    type.Property("inventoryCharacter", &DataTranslatorFindInventoryCharacter::inventoryCharacter);
}

} // namespace Korvastel::KX::Inventory
