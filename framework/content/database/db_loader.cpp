#include "framework/content/database/db_loader.h"
#include "engine/app/log.h"
#include "engine/content/resources.h"
#include "engine/time/clock.h"
#include "framework/content/database/db_list.h"
#include "framework/core/debugging/print_utils.h"

namespace Korvastel::DB {

DBLoader* DBLoader::GetDBLoader() { return Resources::Load<DBLoader>(LoaderPath); }
void DBLoader::Clear() {
    DBList::Clear();
    OnClear();
}

namespace DBResources {

std::unique_ptr<IDBRuntime> DBLoaderResources::CreateDBRuntime() {
    auto* data = Resources::Load<DBLoaderResourcesData>(DataPath);
    if (!data) Log::Warning("No {0} asset with path Resources/{1}", "DBLoaderResourcesData", DataPath);
    return std::make_unique<DBRuntimeResources>(data ? data->items : std::vector<DBItemResourceDescription>(), debug);
}

RawDBItem DBRuntimeResources::LoadItem(const DBItemResourceDescription& row) {
    RawDBItem record{row.guid, row.name, Cast<IDBItem>(row.item.get()), {}};
    if (record.item) {
        for (auto& component : row.components) record.components.push_back(component.get());
        return record;
    }
    for (auto& asset : Resources::LoadAll(row.path)) {
        if (!record.item) record.item = Cast<IDBItem>(*asset);
        if (!record.item || &record.item->object() != asset.get()) record.components.push_back(asset.get());
    }
    return record;
}

void DBRuntimeResources::Initialize(bool) {
    struct Tally {
        std::string type;
        double milliseconds = 0;
        int count = 0;
    };
    std::vector<Tally> tallies;
    double start = Time::realNow();
    _items.clear();
    _paths.clear();
    for (auto& row : _rows) {
        double rowStart = Time::realNow();
        RawDBItem record = LoadItem(row);
        if (!record.item) {
            Log::Warning("No item for path \"{0}\"", row.path);
            continue;
        }
        Object* object = &record.item->object();
        if (_log) {
            std::string type = Types::Of(*object) ? std::string(Types::Of(*object)->simpleName) : Types::NameOf(typeid(*object));
            auto tally = std::find_if(tallies.begin(), tallies.end(), [&](auto& t) { return t.type == type; });
            if (tally == tallies.end()) tally = tallies.insert(tally, Tally{type});
            tally->milliseconds += (Time::realNow() - rowStart) * 1000;
            ++tally->count;
        }
        if (auto [known, isNew] = _paths.emplace(object, row.path); isNew) _items.push_back(std::move(record));
        else Log::Error("Duplicate item\n{0}\n{1}", row.path, known->second);
    }
    _isInitialized = true;
    if (!_log) return;
    Log::Info("DBLoaderResources init time: {0:0.00} ms", (Time::realNow() - start) * 1000);
    std::stable_sort(tallies.begin(), tallies.end(), [](auto& a, auto& b) { return a.milliseconds > b.milliseconds; });
    auto print = [](auto& tally) { return Format("Type {0} ({1}) load time: {2:0.00} ms", tally.type, tally.count, tally.milliseconds); };
    Log::Info("DBLoader init stats: {0}", Debugging::PrintUtils::PrintAll(tallies, print, "\n"));
}

void DBRuntimeResources::LoadAssets(const std::string& path, bool immediate, const Callback<const std::vector<ObjectPtr>&>& answer) {
    if (immediate) answer(Resources::LoadAll(path));
    else Resources::LoadLater(path, answer);
}

std::string DBRuntimeResources::GetPath(const IDBItem* item) const {
    auto found = item ? _paths.find(&const_cast<IDBItem*>(item)->object()) : _paths.end();
    return found == _paths.end() ? std::string() : found->second;
}

KORVASTEL_TYPE(DBItemResourceDescription, "Korvastel.DB") {
    type.Field("name", &DBItemResourceDescription::name);
    type.Field("path", &DBItemResourceDescription::path);
    type.Field("guid", &DBItemResourceDescription::guid);
    type.Field("item", &DBItemResourceDescription::item);
    type.Field("components", &DBItemResourceDescription::components);
}
KORVASTEL_TYPE(DBLoaderResourcesData, "Korvastel.DB") { type.Field("items", &DBLoaderResourcesData::items); }
KORVASTEL_TYPE(DBLoaderResources, "Korvastel.DB") { type.Field("_debug", &DBLoaderResources::debug); }

} // namespace DBResources
} // namespace Korvastel::DB
