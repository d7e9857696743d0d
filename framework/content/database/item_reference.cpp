#include "framework/content/database/item_reference.h"
#include "engine/value/hash.h"

namespace Korvastel::DB {

DBItemReference DBItemReference::Create(const IDBItem* item) {
    DBItemReference reference;
    if (item) reference.itemName = item->name();
    reference.itemGuid = DBList::GetItemGuid(item);
    return reference;
}

HashPtr DBItemReference::FromShortText(const std::string& text) {
    auto members = std::make_shared<Json::Hash>();
    members->Set("itemName", text);
    return members;
}

IDBItem* DBItemReference::CheckCache() const {
    if (!_cacheItem || _cacheItem->name() != itemName) ReloadItem();
    return _cacheItem.get();
}
void DBItemReference::ReloadItem() const {
    IDBItem* item = DBList::GetItemByGuid(itemGuid);
    _cacheItem = item ? item : DBList::GetItem(itemName);
}

KORVASTEL_TYPE(DBItemReference, "Korvastel.DB") {
    type.Field("itemName", &DBItemReference::itemName);
    type.Field("itemGuid", &DBItemReference::itemGuid);
}
KORVASTEL_TYPE(DBResource, "Korvastel.DB") {
    type.Field("_itemReference", &DBResource::itemReference);
    type.Field("_key", &DBResource::key);
    type.Property("item", &DBResource::item, &DBResource::setItem);
    type.Property("key", &DBResource::key);
}

} // namespace Korvastel::DB
