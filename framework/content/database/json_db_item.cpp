#include "framework/content/database/json_db_item.h"

namespace Korvastel::DB::Json {

void JsonDBItemUtils::SerializeDBItemIntegrity(const IDBItem* item, const std::string& key, const HashPtr& data) {
    std::string guid = DBList::GetItemGuid(item);
    Set(data, key + "Name", item);
    data->Set(key + "Guid", guid.empty() ? Value() : Value(guid));
}

IDBItem* JsonDBItemUtils::DeserializeDBItemIntegrity(const std::string& key, const HashPtr& data) {
    if (auto* item = GetDBItem(data, key + "Name")) return item;
    if (auto* item = DBList::GetItemByGuid(JsonValuesUtils::GetString(data, key + "Guid"))) return item;
    return GetDBItem(data, key);
}

} // namespace Korvastel::DB::Json
