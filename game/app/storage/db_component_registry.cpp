#include "game/app/storage/db_component_registry.h"
#include "engine/app/process_state.h"
#include "framework/core/components/changeable.h"

namespace Korvastel::KX {

static std::unordered_map<const Object*, std::vector<ObjectPtr>> components;
static const ProcessReset resetDbComponentRegistry([] {
    components.clear();
    DBComponentRegistry::itemComponentListChanged().Clear();
});

static const Object* KeyOf(const DB::IDBItem& item) { return &const_cast<DB::IDBItem&>(item).object(); }

void DBComponentRegistry::AddComponent(const DB::IDBItem& item, const ObjectPtr& component) {
    components[KeyOf(item)].push_back(component);
    itemComponentListChanged()(&item);
}
bool DBComponentRegistry::RemoveComponent(const DB::IDBItem& item, const Object& component) {
    bool removed = false;
    if (auto list = components.find(KeyOf(item)); list != components.end()) {
        auto at = std::find_if(list->second.begin(), list->second.end(), [&](auto& known) { return known.get() == &component; });
        removed = at != list->second.end();
        if (removed) list->second.erase(at);
    }
    itemComponentListChanged()(&item);
    return removed;
}
Object* DBComponentRegistry::Get(const DB::IDBItem& item, const std::type_info& type) {
    for (auto& component : GetList(item))
        if (Types::CanConvert(typeid(*component), type)) return component.get();
    return nullptr;
}
std::vector<Object*> DBComponentRegistry::GetAll(const DB::IDBItem& item, const std::type_info& type) {
    std::vector<Object*> all;
    for (auto& component : GetList(item))
        if (Types::CanConvert(typeid(*component), type)) all.push_back(component.get());
    return all;
}
const std::vector<ObjectPtr>& DBComponentRegistry::GetList(const DB::IDBItem& item) {
    static const std::vector<ObjectPtr> none;
    auto list = components.find(KeyOf(item));
    return list == components.end() ? none : list->second;
}
void DBComponentRegistry::MarkAsChanged(const DB::IDBItem& item) {
    for (auto& component : std::vector(GetList(item)))
        if (auto* changeable = Cast<IChangeable>(*component)) changeable->MarkAsChanged();
}
Event<const DB::IDBItem*>& DBComponentRegistry::itemComponentListChanged() {
    static Event<const DB::IDBItem*> changed;
    return changed;
}

} // namespace Korvastel::KX
