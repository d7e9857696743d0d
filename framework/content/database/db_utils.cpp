#include "framework/content/database/db_utils.h"
#include "engine/app/log.h"
#include "framework/content/database/platforms.h"

namespace Korvastel::DB::DBUtils {

std::string PathOf(const IDBItem* item, const std::string& key) {
    auto* runtime = DBList::dbRuntime();
    return runtime ? runtime->GetDBItemAssetPath(item, key) : std::string();
}

const std::vector<ObjectPtr>& LoadAll(const IDBItem* item, const std::string& key) {
    static const std::vector<ObjectPtr> none;
    auto* runtime = DBList::dbRuntime();
    const std::vector<ObjectPtr>* loaded = &none;
    if (runtime) runtime->LoadAssets(PathOf(item, key), true, [&](const std::vector<ObjectPtr>& assets) { loaded = &assets; });
    return *loaded;
}

void LoadLater(const IDBItem* item, const std::string& key, bool immediate, const Callback<const std::vector<ObjectPtr>&>& answer) {
    if (auto* runtime = DBList::dbRuntime()) runtime->LoadAssets(runtime->GetDBItemAssetPath(item, key), immediate, answer);
    else answer({});
}

SceneObject* InstantiateTemplate(const IDBItem& item, SceneObject* parent, const std::string& key) {
    auto* original = Load<SceneObject>(&item, key);
    if (!original) {
        Log::Error("No template " + key + " for " + item.name());
        return nullptr;
    }
    auto& copy = SceneObject::Copy(*original, parent);
    copy.transform().ResetPlacement();
    copy.name = item.name();
    return &copy;
}

IDBItem* FindTaggedItem(const SceneObject& object, bool (*fits)(IDBItem&)) {
    auto* resource = object.Get<DBResource>();
    IDBItem* item = resource ? resource->item() : nullptr;
    if (!item || fits(*item)) return item;
    auto* implementation = Cast<App::ImplementationInfo>(item);
    IDBItem* target = implementation ? implementation->target.CheckCache() : nullptr;
    return target && fits(*target) ? target : nullptr;
}

} // namespace Korvastel::DB::DBUtils
