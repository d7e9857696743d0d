#include "game/collection/inventory/disassembling.h"
#include "framework/content/factory/json_table.h"
#include "game/collection/inventory/inventory_controller.h"
#include "game/rewards/generator/reward_generator.h"
#include "game/rewards/items/reward_list_step.h"

namespace Korvastel::KX::Inventory {

KORVASTEL_JSON(InventoryDisassembleManager::ItemBalance) {
    using ItemBalance = InventoryDisassembleManager::ItemBalance;
    json.Key("itemId", &ItemBalance::itemId).Needed();
    json.Key("rarity", &ItemBalance::rarityInfo).Needed();
    json.Key("rewardId", &ItemBalance::rewardId).Needed();
}
KORVASTEL_JSON(InventoryDisassembleManager) { json.Key("itemRewards", &InventoryDisassembleManager::itemRewards); }
static const DB::TextCheck section("Data", &Factory::Json::CheckText<InventoryDisassembleManager>, "disassembling");

std::string InventoryDisassembleManager::GetRewardId(const IInventoryItem& item) const {
    for (auto& row : itemRewards)
        if (row.itemId == item.itemId() && row.rarityInfo == item.rarityInfo()) return row.rewardId;
    return {};
}
bool InventoryDisassembleManager::CanDisassemble(const IInventoryItem& item) const {
    auto* inventory = AppComponentRegistry::Get<InventoryController>();
    return inventory && !GetRewardId(item).empty() && !inventory->GetEquippedSlot(item);
}
void InventoryDisassembleManager::Disassemble(const ItemPtr& item) {
    auto* inventory = AppComponentRegistry::Get<InventoryController>();
    if (!inventory || !inventory->IsOwned(*item) || inventory->GetEquippedSlot(*item)) return;
    auto rewards = Rewards::Generator::RewardGeneratorUtils::GenerateRewards(GetRewardId(*item));
    if (!rewards) return;
    auto transaction = AppTransaction::Create("Disassemble");
    ActionQueue::Steps::RewardListStep::QueueUnreported(rewards->rewardItems(), *transaction);
    inventory->RemoveItem(item);
    Transactions::AppTransactionUtils::AddStorageChange(*transaction, *inventory);
    transaction->Complete();
}
void InventoryDisassembleManager::Reload(const HashPtr& data) {
    Factory::Json::JsonTables::Read(*this, data);
    MarkAsChanged();
}

KORVASTEL_TYPE(InventoryDisassembleManager, "Korvastel.KX") {}

} // namespace Korvastel::KX::Inventory
