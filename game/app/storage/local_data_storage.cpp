#include "game/app/storage/local_data_storage.h"
#include "framework/core/json/json_values_utils.h"
#include "game/app/logging/debug_utils.h"
#include "game/app/storage/data_storage_provider.h"

namespace Korvastel::KX::Storage {

using Json::JsonValuesUtils;

std::shared_ptr<StorageImplementation> LocalDataStorageController::Decode(const std::string& text) {
    auto json = Json::Hash::FromString(text);
    if (!json) return nullptr;
    auto sections = Make<StorageImplementation>();
    for (HashPtr section : JsonValuesUtils::GetChildren(json, "sections")) {
        auto data = section ? JsonValuesUtils::GetChild(section, "data") : nullptr;
        if (data) sections->MergeSectionData(JsonValuesUtils::GetString(section, "name"), data, true);
    }
    return sections->sections().empty() ? nullptr : sections;
}

bool LocalDataStorageController::LoadStorage() {
    auto* provider = AppComponentRegistry::Get<IDataStorageProvider>();
    std::shared_ptr<StorageImplementation> sections;
    bool isRead = provider && provider->Load(key, [&](const std::string& text) {
        sections = Decode(text);
        if (!sections) DebugUtils::LogFormat(DebugLevel::Error, "Error in decoding of \"{0}\"", key);
        return sections != nullptr;
    });
    if (!isRead) {
        DebugUtils::LogFormat(DebugLevel::Warning, "Can't load data");
        if (!_storageImplementation->sections().empty()) return false;
    }
    _storageImplementation->Clear();
    if (sections) _storageImplementation->MergeFrom(*sections);
    return isRead;
}

void LocalDataStorageController::SaveStorageDirect(SharedText text, bool immediate, const Callback<bool>& callback) {
    auto finish = [callback](bool saved) {
        if (!saved) DebugUtils::LogFormat(DebugLevel::Warning, "Can't save data");
        callback(saved);
    };
    auto* provider = AppComponentRegistry::Get<IDataStorageProvider>();
    if (provider)
        provider->Save(key, std::move(text), immediate)->AddCallback(finish);
    else
        finish(false);
}

} // namespace Korvastel::KX::Storage
