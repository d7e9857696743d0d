#include "game/collection/items/inventory_item_list.h"
#include "framework/content/factory/json_table.h"
#include "framework/core/common/hash_code.h"
#include <unordered_set>

namespace Korvastel::KX::Inventory {

using Json::JsonValuesUtils;

void InventoryItemList::RemoveItem(const IInventoryItem& item) {
    std::erase_if(_items, [id = item.id()](auto& known) { return known->id() == id; });
}
void InventoryItemList::Clear() {
    _items.clear();
    _unknownItems.clear();
}

std::vector<ItemPtr> InventoryItemList::ReadItems(const HashPtr& data, std::string_view key) {
    std::vector<ItemPtr> items;
    for (HashPtr child : JsonValuesUtils::GetChildren(data, key)) {
        if (!child) continue;
        if (JsonValuesUtils::GetString(child, "id").empty()) child->Set("id", Device::NewGuid());
        auto item = Factory::Json::SerializerOf<IInventoryItem>().Deserialize(child);
        if (item && item->itemInfo() && item->rarityInfo())
            items.push_back(std::move(item));
        else
            _unknownItems.push_back(child);
    }
    return items;
}
void InventoryItemList::WriteItems(const std::vector<ItemPtr>& items, const HashPtr& data, std::string_view key) {
    data->Set(key, List());
    for (auto& item : items) Factory::Json::SerializerOf<IInventoryItem>().Serialize(item, JsonValuesUtils::AddChildToList(data, key));
}
void InventoryItemList::Reload(const HashPtr& data) {
    if (data->Find("items")) _items = ReadItems(data, "items");
}
void InventoryItemList::Write(const HashPtr& data) const {
    WriteItems(_items, data, "items");
    for (auto& item : _unknownItems) data->Find("items")->list()->push_back(item);
}

int32_t NewItemContainer::IdOf(const IInventoryItem& item) { return HashCode(item.id()); }
bool NewItemContainer::SetStatus(int32_t id, bool status) {
    if (GetStatus(id) == status) return false;
    if (status)
        _ids.push_back(id);
    else
        std::erase(_ids, id);
    return true;
}
void NewItemContainer::Erase(const std::vector<int32_t>& others) {
    std::unordered_set<int32_t> marked(_ids.begin(), _ids.end());
    _ids.clear();
    for (int32_t id : others)
        if (marked.erase(id)) _ids.push_back(id);
}
void NewItemContainer::Reload(const HashPtr& data, std::string_view key) {
    _ids.clear();
    for (int32_t id : JsonValuesUtils::GetEnumerable<int32_t>(data, key, &JsonValuesUtils::ConvertToInt32)) _ids.push_back(id);
}
void NewItemContainer::Write(const HashPtr& data, std::string_view key) const { data->Set(key, List(_ids.begin(), _ids.end())); }

} // namespace Korvastel::KX::Inventory
