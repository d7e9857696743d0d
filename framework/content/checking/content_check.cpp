#include "framework/content/checking/content_check.h"
#include "engine/app/log.h"
#include "engine/content/tree.h"
#include "engine/device/device.h"
#include "engine/value/json.h"
#include "framework/content/database/db_loader.h"
#include "framework/content/database/db_utils.h"
#include "framework/content/delegates/event_delegate.h"
#include "framework/content/delegates/message_delegate.h"
#include "framework/content/delegates/property_delegate.h"
#include "framework/content/localisation/db_text.h"
#include "framework/core/json/json_values_utils.h"
#include "framework/core/reflection/reflection_utils.h"
#include <sstream>

namespace Korvastel::DB {

namespace {

struct Item {
    std::string path;
    IDBItem* item;
    std::string guid;
};

class Checker {
public:
    ContentCheck::Result Run() {
        Log::Capture log;
        LoadAll();
        WriteIndex();
        CheckItems();
        CheckTrees();
        for (auto& line : log.lines)
            if (line.level != Log::Level::Info) _result.mistakes.push_back(line.text);
        _result.items = static_cast<int>(_items.size());
        return std::move(_result);
    }
private:
    void Tell(const std::string& place, const std::string& mistake) { _result.mistakes.push_back(place + ": " + mistake + "."); }

    void LoadAll() {
        for (auto& path : Resources::Paths()) {
            if (path == DBResources::DBLoaderResources::DataPath) continue; // is written anew
            CheckText(path + ".json");
            for (auto& asset : Resources::LoadAll(path)) {
                if (auto* object = Cast<SceneObject>(*asset)) _trees.push_back({path, object});
                bool isSubAsset = path.find(DBLoader::Separator) != std::string::npos;
                if (auto* item = Cast<IDBItem>(*asset); item && !isSubAsset) _items.push_back({path, item, {}});
            }
        }
    }

    // Texts, which the game would read as empty tables.
    void CheckText(const std::string& file) {
        std::string text;
        Value json;
        Json::ReadError error;
        if (!Resources::ReadFile(file, text) || Json::Read(text, json, &error, true)) return;
        _result.mistakes.push_back(Format("{0}, line {1}, column {2}: {3}", file, error.line, error.column, error.message));
    }

    struct Known {
        std::string path, name, guid;
    };
    // The rows of the index as it was. Each line is read by itself: a merge may have left its marks between them.
    static std::vector<Known> ReadIndex() {
        std::vector<Known> rows;
        std::string text;
        Resources::ReadFile(ContentCheck::IndexFile, text);
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line);) {
            auto row = Json::Hash::FromString(line);
            auto member = [&](const char* key) { return Json::JsonValuesUtils::GetString(row, key); };
            if (row && row->Contains("guid")) rows.push_back({member("path"), member("name"), member("guid")});
        }
        return rows;
    }
    // One row a line, so that changes can be read.
    static std::string TextOf(const std::vector<Known>& rows) {
        std::string text = "{\"class\":\"DBLoaderResourcesData\",\"items\":[";
        for (auto& known : rows) {
            auto row = std::make_shared<Json::Hash>();
            row->Set("name", known.name);
            row->Set("path", known.path);
            row->Set("guid", known.guid);
            text += (text.back() == '[' ? "\n" : ",\n") + Json::Write(row);
        }
        return text + "\n]}\n";
    }
    // Guids are kept by path, or by name for an item that was moved.
    void WriteIndex() {
        std::vector<Known> known = ReadIndex();
        auto take = [&](auto&& matches) {
            auto at = std::find_if(known.begin(), known.end(), matches);
            std::string guid = at == known.end() ? std::string() : at->guid;
            if (at != known.end()) known.erase(at);
            return guid;
        };
        for (auto& item : _items) item.guid = take([&](const Known& k) { return k.path == item.path; });
        for (auto& item : _items)
            if (item.guid.empty()) item.guid = take([&](const Known& k) { return k.name == item.item->name(); });
        for (auto& item : _items)
            if (item.guid.empty()) item.guid = Device::NewGuid();

        // Items that can't be read now keep their rows: their files will be mended.
        std::erase_if(known, [](const Known& k) { return !Resources::Exists(k.path) || !Resources::LoadAll(k.path).empty(); });
        std::unordered_map<std::string, std::string> names, guids;
        for (auto& item : _items) {
            known.push_back({item.path, item.item->name(), item.guid});
            if (auto [other, isNew] = names.emplace(item.item->name(), item.path); !isNew)
                Tell(item.path, "there is another item named \"" + item.item->name() + "\" (" + other->second + ")");
            if (auto [other, isNew] = guids.emplace(item.guid, item.path); !isNew) Tell(item.path, "has the guid of " + other->second);
        }
        std::sort(known.begin(), known.end(), [](const Known& a, const Known& b) { return a.path < b.path; });
        _result.index = TextOf(known);

        std::vector<DBResources::DBItemResourceDescription> rows;
        for (auto& item : _items) rows.push_back({item.item->name(), item.path, item.guid, &item.item->object(), {}});
        DBList::SetCustomRuntime(std::make_unique<DBResources::DBRuntimeResources>(std::move(rows), false));
    }

    void CheckItems() {
        for (auto& [path, item, guid] : _items) {
            Object& object = item->object();
            auto* type = Types::Of(object);
            if (!type) continue;
            CheckFields(*type, &object, path);
            ForEachDeclaration(*type, [&](const TypeInfo& declaring) {
                for (auto& subAsset : declaring.subAssets)
                    if (!subAsset.fromImplementation && !HasSubAsset(*item, subAsset))
                        Tell(path, "there is no " + Types::NameOf(*subAsset.type) + " at \"" + path + DBLoader::Separator + subAsset.key + "\"");
                for (auto* key : declaring.texts)
                    if (!DBTextUtils::HasLocale(*item, key)) Tell(path, "there is no text \"" + DBTextUtils::GetTextKey(*item, key) + "\"");
            });
        }
    }
    template<class F> void ForEachDeclaration(const TypeInfo& type, F&& call) {
        for (auto* at = &type; at; at = at->base()) call(*at);
    }
    static bool HasSubAsset(const IDBItem& item, const SubAssetInfo& subAsset) {
        for (auto& asset : DBUtils::LoadAll(&item, subAsset.key)) {
            if (Types::CanConvert(typeid(*asset), *subAsset.type)) return true;
            if (auto* root = Cast<SceneObject>(*asset))
                for (auto& component : root->components())
                    if (Types::CanConvert(typeid(*component), *subAsset.type)) return true;
        }
        return false;
    }

    void CheckTrees() {
        for (auto& [path, root] : _trees) CheckTree(path, *root);
        for (auto& path : Resources::Paths("Scenes")) {
            auto roots = BuildScene(path.substr(std::string_view("Scenes/").size()));
            if (!roots) continue;
            for (auto& root : *roots) CheckTree(path, *root);
        }
    }
    void CheckTree(const std::string& path, SceneObject& object) {
        for (auto& component : object.components()) {
            auto* type = Types::Of(*component);
            CheckFields(*type, static_cast<Object*>(component.get()), path + ": " + object.path() + ", " + std::string(type->simpleName));
        }
        for (auto& child : object.children()) CheckTree(path, *child);
    }

    void CheckFields(const TypeInfo& type, void* owner, const std::string& place) {
        for (auto* field : type.allFields()) {
            std::string name = field->name;
            CheckField(*field, *field->kind, field->In(owner), place + (place.find(": ") == std::string::npos ? ": " : ".") + (name[0] == '_' ? name.substr(1) : name));
        }
    }
    void CheckField(const FieldInfo& field, const FieldKind& kind, void* at, const std::string& place) {
        auto* record = kind.record ? kind.record() : nullptr;
        if (record && *record->cpp == typeid(DBItemReference)) return CheckReference(field, *static_cast<DBItemReference*>(at), place);
        if (record && CheckMember<Delegates::PropertyDelegate>(field, *record, at, place, [](auto& path) { return path.template Initialize<Value>(false); })) return;
        if (record && CheckMember<Delegates::MessageDelegate>(field, *record, at, place, &FindsMethod)) return;
        if (record && CheckMember<Delegates::EventDelegate>(field, *record, at, place, [](auto& event) { return event.Initialize(false); })) return;
        if (record) return CheckFields(*record, at, place);

        Value value = kind.get(at);
        bool isEmpty = value.isNone() || ToText(value).empty() || (value.list() && value.list()->empty());
        if (isEmpty && (field.demand == FieldInfo::MustNotBeEmpty || (field.demand == FieldInfo::MustBeSet && kind.reference))) Tell(place, "must be set");
        if (!isEmpty && NamesType(field) && !Reflection::ReflectionUtils::DeserializeType(ToText(value))) Tell(place, "there is no type \"" + ToText(value) + "\"");
        if (field.demand == FieldInfo::MustBeUnique && !isEmpty) {
            auto [other, isNew] = _unique.emplace(std::string(field.name) + '=' + ToText(value), place);
            if (!isNew && other->second != place) Tell(place, "has the value of " + other->second);
        }
        if (kind.element) kind.forEach(at, [&](void* element, size_t index) { CheckField(field, *kind.element, element, place + '[' + std::to_string(index) + ']'); });
    }
    static bool NamesType(const FieldInfo& field) { return std::string_view(field.name).ends_with("TypeName") || std::string_view(field.name) == "typeName"; }
    void CheckReference(const FieldInfo& field, const DBItemReference& reference, const std::string& place) {
        bool isEmpty = reference.itemName.empty() && reference.itemGuid.empty();
        auto* item = reference.CheckCache();
        if (isEmpty) {
            if (field.demand != FieldInfo::None) Tell(place, "must be set");
        } else if (!item) {
            Tell(place, "there is no item \"" + reference.itemName + "\"");
        } else if (field.itemType && !Types::CanConvert(typeid(item->object()), *field.itemType)) {
            Tell(place, "\"" + item->name() + "\" is no " + Types::NameOf(*field.itemType));
        }
    }
    // What is passed to the method is known to its caller alone.
    static bool FindsMethod(Delegates::MessageDelegate& message) {
        auto* type = message.GetTargetType();
        for (size_t parameters = 0; type && parameters <= 4; ++parameters)
            if (type->FindMethod(message.methodName, parameters)) return true;
        return false;
    }
    template<class T, class F> bool CheckMember(const FieldInfo& field, const TypeInfo& record, void* at, const std::string& place, F&& initialize) {
        if (*record.cpp != typeid(T)) return false;
        T member = *static_cast<T*>(at);
        bool isEmpty = !member.target && !member.staticMember;
        if (isEmpty) {
            if (field.demand == FieldInfo::MustBeSet) Tell(place, "must be set");
        } else if (!initialize(member)) {
            auto* type = member.GetTargetType();
            Tell(place, type ? "finds no such member in " + std::string(type->simpleName) : "names no known type");
        }
        return true;
    }

    ContentCheck::Result _result;
    std::vector<Item> _items;
    struct Tree {
        std::string path;
        SceneObject* root;
    };
    std::vector<Tree> _trees;
    std::unordered_map<std::string, std::string> _unique;
};

} // namespace

ContentCheck::Result ContentCheck::Run() { return Checker().Run(); }

} // namespace Korvastel::DB
