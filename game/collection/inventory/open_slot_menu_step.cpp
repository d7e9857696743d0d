#include "game/collection/inventory/open_slot_menu_step.h"
#include "framework/content/delegates/property_delegate.h"
#include "framework/content/factory/json_table.h"
#include "game/app/logging/debug_utils.h"
#include "game/collection/inventory/inventory_controller.h"

namespace Korvastel::KX::ActionQueue::Steps {

void OpenInventorySlotMenuStep::OpenMenu(const Characters::CharacterPartSlotInfo* slotInfo, const std::string& inventoryItemId) {
    auto* inventory = AppComponentRegistry::Get<Inventory::InventoryController>();
    if (!inventory) return;
    auto* slot = inventory->FindSlot(slotInfo);
    if (!slot) return DebugUtils::LogFormat(DebugLevel::Warning, "No slot for info \"{0}\"", slotInfo ? slotInfo->name() : std::string());
    Inventory::ItemPtr selected;
    for (auto& item : inventory->GetAllItems())
        if (!selected && item->id() == inventoryItemId) selected = item;
    if (!selected) DebugUtils::LogFormat(DebugLevel::Warning, "No item with id \"{0}\"", inventoryItemId);
    inventory->OpenSlotMenu(*slot, selected);
}

KORVASTEL_JSON(OpenInventorySlotMenuStep) {
    json.Name("slotMenu");
    json.Key("slot", &OpenInventorySlotMenuStep::slotInfo);
    json.Key("inventoryItemId", &OpenInventorySlotMenuStep::inventoryItemId);
}
KORVASTEL_TYPE(OpenInventorySlotMenuStep, "Korvastel.KX") {}

} // namespace Korvastel::KX::ActionQueue::Steps

namespace Korvastel::KX::Inventory {

// On the picture of a thing: opens the menu of its slot with it.
class OpenInventoryItemMenu : public Component {
public:
    Delegates::PropertyDelegate itemProperty;
    void Open() {
        if (auto* item = Delegates::PropertyDelegateUtils::Get<IInventoryItem*>(itemProperty))
            ActionQueue::Steps::OpenInventorySlotMenuStep::OpenMenu(item->slotInfo(), item->id());
    }
};
KORVASTEL_TYPE(OpenInventoryItemMenu, "Korvastel.KX") {
    type.Field("_itemProperty", &OpenInventoryItemMenu::itemProperty).NotNull();
    type.Method("Open", &OpenInventoryItemMenu::Open);
}

} // namespace Korvastel::KX::Inventory
