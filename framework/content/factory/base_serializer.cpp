#include "framework/content/factory/base_serializer.h"
#include "engine/app/log.h"
#include "framework/content/factory/json_table.h"
#include "framework/core/text/string_utils.h"

namespace Korvastel::Factory::Json {

using Utils::StringUtils;

static constexpr const char* TypeKey = "type";

PolymorphicSerializer::Entry* PolymorphicSerializer::Add(const std::string& key, const TypeInfo* instanceType,
                                                         const TypeInfo* serializerType) {
    std::shared_ptr<IAnyJsonSerializer> serializer;
    if (serializerType) {
        serializer = CastShared<IAnyJsonSerializer>(serializerType->Create());
        if (!serializer) throw std::invalid_argument(serializerType->name + " is no JSON serializer.");
    }
    return Add(key, instanceType, std::move(serializer));
}
PolymorphicSerializer::Entry* PolymorphicSerializer::Add(const std::string& key, const TypeInfo* instanceType,
                                                         std::shared_ptr<IAnyJsonSerializer> serializer) {
    return Add({key, instanceType->cpp, instanceType->construct, std::move(serializer)});
}
PolymorphicSerializer::Entry* PolymorphicSerializer::Add(Entry entry) {
    auto* receiver = Cast<ISerializerProviderReceiver>(entry.serializer.get());
    if (receiver && _provider) receiver->HandleProvider(*_provider);
    return _serializers.emplace_back(std::make_unique<Entry>(std::move(entry))).get();
}

namespace {
class TableSerializer final : public Object, public virtual IAnyJsonSerializer {
public:
    explicit TableSerializer(const JsonTable& table) : _table(table) {}
    void SerializeAny(const Object& item, const HashPtr& data) override { _table.Write(&item, data); }
    void DeserializeAny(Object& item, const HashPtr& data) override { _table.Read(&item, data); }
private:
    const JsonTable& _table;
};
} // namespace
PolymorphicSerializer::Entry* PolymorphicSerializer::Add(const JsonTable& table) {
    return Add({table.name, table.type, table.construct, Make<TableSerializer>(table)});
}

void PolymorphicSerializer::HandleProvider(ISerializerProvider& provider) {
    _provider = &provider;
    for (auto& known : _serializers)
        if (auto* receiver = Cast<ISerializerProviderReceiver>(known->serializer.get())) receiver->HandleProvider(provider);
}

PolymorphicSerializer::Entry* PolymorphicSerializer::Find(const std::string& key) {
    for (auto& known : _serializers)
        if (StringUtils::Equal(known->key, key, true)) return known.get();
    if (auto* table = JsonTable::Find(_baseType, key)) return Add(*table);
    if (auto* item = FactoryUtils::FindByBaseType(_baseType, key)) {
        auto* serializable = Cast<SerializableFactoryItemTypeInfo>(item);
        return Add(item->key(), item->GetItemType(), serializable ? serializable->GetSerializerType() : nullptr);
    }
    if (auto* type = SerializableTypeListUtils::FindByBaseType(_baseType, key))
        return Add(type->key, type->GetItemType(), type->GetSerializerType());
    Log::Error("No serializer for key \"{0}\"", key);
    return nullptr;
}

PolymorphicSerializer::Entry* PolymorphicSerializer::Find(const Object& item) {
    const std::type_info& instanceType = typeid(item);
    for (auto& known : _serializers)
        if (*known->instanceType == instanceType) return known.get();
    if (auto* table = JsonTable::Find(instanceType)) return Add(*table);
    if (auto* info = FactoryUtils::FindTypeInfo(instanceType)) {
        auto* serializable = Cast<SerializableFactoryItemTypeInfo>(info);
        return Add(info->key(), info->GetItemType(), serializable ? serializable->GetSerializerType() : nullptr);
    }
    if (auto* type = SerializableTypeListUtils::FindByInstanceType(instanceType))
        return Add(type->key, type->GetItemType(), type->GetSerializerType());
    Log::Error("No serializer for type \"{0}\"", Types::SimpleNameOf(instanceType));
    return nullptr;
}

bool PolymorphicSerializer::Serialize(const Object* item, const HashPtr& data) {
    if (!item) {
        data->Remove(TypeKey);
        return true;
    }
    Entry* entry = Find(*item);
    if (!entry) return false;
    data->Set(TypeKey, entry->key);
    if (entry->serializer) entry->serializer->SerializeAny(*item, data);
    return true;
}

static std::string TypeOf(const HashPtr& data) {
    std::string key = JsonValuesUtils::GetString(data, TypeKey);
    return key.find_first_not_of(" \t\r\n") == std::string::npos ? std::string() : key;
}

ObjectPtr PolymorphicSerializer::Deserialize(const HashPtr& data) {
    std::string key = TypeOf(data);
    Entry* entry = key.empty() ? nullptr : Find(key);
    if (!entry) return nullptr;
    if (!entry->construct) throw std::invalid_argument(Types::NameOf(*entry->instanceType) + " can't be made for \"" + key + "\".");
    ObjectPtr item = Own(entry->construct());
    if (entry->serializer) entry->serializer->DeserializeAny(*item, data);
    return item;
}

bool PolymorphicSerializer::DeserializeInto(Object& item, const HashPtr& data) {
    std::string key = TypeOf(data);
    Entry* entry = key.empty() ? nullptr : Find(key);
    if (entry && entry->serializer) entry->serializer->DeserializeAny(item, data);
    return entry;
}

bool PolymorphicSerializer::SetSerializer(const std::string& key, const TypeInfo& instanceType,
                                          std::shared_ptr<IAnyJsonSerializer> serializer) {
    if (key.empty()) return false;
    auto same = std::find_if(_serializers.begin(), _serializers.end(), [&](auto& known) { return known->key == key; });
    if (same != _serializers.end()) _serializers.erase(same);
    Add(key, &instanceType, std::move(serializer));
    return true;
}

} // namespace Korvastel::Factory::Json
