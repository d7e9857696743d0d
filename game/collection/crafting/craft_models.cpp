// What the weapon bench and its choices show, and what their controls do.
#include "framework/content/localisation/db_text.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/collection/crafting/craft_menu.h"

namespace Korvastel::KX::Weapons::Craft {

using Actions::DefaultProxyCraftModifierAction;
using Actions::IWeaponCraftAction;
using Actions::SetBaseWeaponAction;
using Forms::Binding::ItemModelIChangeable;

class SelectWeaponCraftActionTransferModel : public ItemModelIChangeable {
public:
    SelectWeaponCraftActionTransfer* transfer() const { return GetItem<SelectWeaponCraftActionTransfer>(); }
    std::vector<std::shared_ptr<IWeaponCraftAction>> craftActions() const {
        return transfer() ? transfer()->craftActions : std::vector<std::shared_ptr<IWeaponCraftAction>>();
    }
    std::shared_ptr<InventoryCustomWeapon> currentWeapon() const { return transfer() ? transfer()->selectionState->weapon : nullptr; }
    int32_t rollsTotalCount() const { return transfer() ? transfer()->rollsTotalCount + transfer()->rollsAdditiveCount : 0; }
    int32_t rollsUsedCount() const { return transfer() ? transfer()->rollsUsedCount : 0; }
    bool hasBonusRolls() const { return transfer() && transfer()->rollsAdditiveCount > 0; }
    Inventory::ItemFeats newFeats() const { return transfer() ? transfer()->newFeats : Inventory::ItemFeats(); }
    bool hasNewFeats() const { return transfer() && !transfer()->newFeats.empty(); }
    void ApplyCraftAction(IWeaponCraftAction* action) {
        if (transfer()) transfer()->ApplyCraftAction(action);
    }
};
KORVASTEL_TYPE(SelectWeaponCraftActionTransferModel, "Korvastel.KX") {
    using Model = SelectWeaponCraftActionTransferModel;
    type.Property("transfer", &Model::transfer);
    type.Property("craftActions", &Model::craftActions);
    type.Property("currentWeapon", &Model::currentWeapon);
    type.Property("rollsTotalCount", &Model::rollsTotalCount);
    type.Property("rollsUsedCount", &Model::rollsUsedCount);
    type.Property("hasBonusRolls", &Model::hasBonusRolls);
    type.Property("newFeats", &Model::newFeats);
    type.Property("hasNewFeats", &Model::hasNewFeats);
    type.Method("ApplyCraftAction", &Model::ApplyCraftAction);
}

class SetBaseWeaponActionModel : public Binding::ItemModel {
public:
    SetBaseWeaponAction* craftAction() const { return GetItem<SetBaseWeaponAction>(); }
    RarityInfo* rarityInfo() const { return craftAction() ? craftAction()->rarityInfo : nullptr; }
    CharacterWeaponInfo* weaponInfo() const { return _weapon ? _weapon->weaponInfo : nullptr; }
    std::shared_ptr<InventoryCustomWeapon> weapon() const { return _weapon; }
protected:
    void OnUpdateItem() override {
        WeaponCraftState state;
        craftAction()->ApplyToState(state);
        _weapon = state.weapon;
    }
    void OnClear() override { _weapon = nullptr; }
private:
    std::shared_ptr<InventoryCustomWeapon> _weapon; // as it would begin
};
KORVASTEL_TYPE(SetBaseWeaponActionModel, "Korvastel.KX") {
    type.Property("craftAction", &SetBaseWeaponActionModel::craftAction);
    type.Property("rarityInfo", &SetBaseWeaponActionModel::rarityInfo);
    type.Property("weaponInfo", &SetBaseWeaponActionModel::weaponInfo);
    type.Property("weapon", &SetBaseWeaponActionModel::weapon);
}

class DefaultProxyCraftModifierActionModel : public Binding::ItemModel {
public:
    DefaultProxyCraftModifierAction* craftAction() const { return GetItem<DefaultProxyCraftModifierAction>(); }
    RarityInfo* rarityInfo() const { return craftAction() ? craftAction()->rarityInfo : nullptr; }
    std::string text() const { return craftAction() ? DB::DBTextUtils::Localize(craftAction()->text) : std::string(); }
    std::shared_ptr<Inventory::InventoryItemFeat> itemFeat() const { return craftAction() ? craftAction()->itemFeat : nullptr; }
    void OnSwitchOn() override { DB::DBText::textChanged().Add({this, &DataSource::MarkAsChanged}); }
    void OnSwitchOff() override { DB::DBText::textChanged().Remove({this, &DataSource::MarkAsChanged}); }
};
KORVASTEL_TYPE(DefaultProxyCraftModifierActionModel, "Korvastel.KX") {
    type.Property("craftAction", &DefaultProxyCraftModifierActionModel::craftAction);
    type.Property("rarityInfo", &DefaultProxyCraftModifierActionModel::rarityInfo);
    type.Property("text", &DefaultProxyCraftModifierActionModel::text);
    type.Property("itemFeat", &DefaultProxyCraftModifierActionModel::itemFeat);
}

namespace Menu {

using EquippedSlots = std::vector<std::shared_ptr<WeaponCraftEquippedSlot>>;

class WeaponCraftMenuModel : public ItemModelIChangeable {
public:
    WeaponCraftMenu* craftMenu() const { return GetItem<WeaponCraftMenu>(); }
    WeaponBlueprintInfo* blueprintInfo() const { return craftMenu() ? craftMenu()->currencyInfo() : nullptr; }
    int32_t blueprintsAvailableAmount() const { return craftMenu() ? craftMenu()->blueprintsAvailableAmount() : 0; }
    bool hasAnyBlueprint() const { return blueprintsAvailableAmount() > 0; }
    int32_t usedBlueprintAmount() const { return craftMenu() ? craftMenu()->usedBlueprintAmount() : 0; }
    int32_t blueprintsLeftAmount() const { return craftMenu() ? craftMenu()->blueprintsLeftAmount() : 0; }
    int32_t maxBlueprintAmount() const { return craftMenu() ? craftMenu()->maxBlueprintAmount() : 0; }
    EquippedSlots usedBlueprints() const { return craftMenu() ? craftMenu()->equippedSlots() : EquippedSlots(); }
    bool hasEnoughBlueprintsToCraft() const { return craftMenu() && craftMenu()->hasEnoughBlueprintsToCraft(); }
    std::shared_ptr<Economy::IPrice> craftPrice() const { return craftMenu() ? craftMenu()->craftPrice() : nullptr; }
    std::vector<RarityInfo*> craftRarities() const { return craftMenu() ? craftMenu()->currentRarities() : std::vector<RarityInfo*>(); }
    void AddBlueprint() {
        if (craftMenu()) craftMenu()->AddBlueprint();
    }
    void RemoveBlueprint() {
        if (craftMenu()) craftMenu()->RemoveBlueprint();
    }
    void Craft() {
        if (craftMenu()) craftMenu()->Craft();
    }
};
KORVASTEL_TYPE(WeaponCraftMenuModel, "Korvastel.KX") {
    type.Property("craftMenu", &WeaponCraftMenuModel::craftMenu);
    type.Property("blueprintInfo", &WeaponCraftMenuModel::blueprintInfo);
    type.Property("blueprintsAvailableAmount", &WeaponCraftMenuModel::blueprintsAvailableAmount);
    type.Property("hasAnyBlueprint", &WeaponCraftMenuModel::hasAnyBlueprint);
    type.Property("usedBlueprintAmount", &WeaponCraftMenuModel::usedBlueprintAmount);
    type.Property("blueprintsLeftAmount", &WeaponCraftMenuModel::blueprintsLeftAmount);
    type.Property("maxBlueprintAmount", &WeaponCraftMenuModel::maxBlueprintAmount);
    type.Property("usedBlueprints", &WeaponCraftMenuModel::usedBlueprints);
    type.Property("hasEnoughBlueprintsToCraft", &WeaponCraftMenuModel::hasEnoughBlueprintsToCraft);
    type.Property("craftPrice", &WeaponCraftMenuModel::craftPrice);
    type.Property("craftRarities", &WeaponCraftMenuModel::craftRarities);
    type.Method("AddBlueprint", &WeaponCraftMenuModel::AddBlueprint);
    type.Method("RemoveBlueprint", &WeaponCraftMenuModel::RemoveBlueprint);
    type.Method("Craft", &WeaponCraftMenuModel::Craft);
}

class WeaponCraftEquippedSlotModel : public ItemModelIChangeable {
public:
    WeaponCraftEquippedSlot* slot() const { return GetItem<WeaponCraftEquippedSlot>(); }
    WeaponBlueprintInfo* blueprintInfo() const { return slot() ? slot()->blueprintInfo : nullptr; }
    RarityInfo* rarityInfo() const { return slot() ? slot()->rarityInfo : nullptr; }
};
KORVASTEL_TYPE(WeaponCraftEquippedSlotModel, "Korvastel.KX") {
    type.Property("slot", &WeaponCraftEquippedSlotModel::slot);
    type.Property("blueprintInfo", &WeaponCraftEquippedSlotModel::blueprintInfo);
    type.Property("rarityInfo", &WeaponCraftEquippedSlotModel::rarityInfo);
}

} // namespace Menu

} // namespace Korvastel::KX::Weapons::Craft
