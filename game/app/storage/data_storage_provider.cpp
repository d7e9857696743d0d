#include "game/app/storage/data_storage_provider.h"
#include "engine/app/preferences.h"
#include "framework/core/debugging/simulator_request_queue.h"
#include "game/app/logging/debug_utils.h"

namespace Korvastel::KX::Storage {

void SaveOperation::AddCallback(const Callback<bool>& callback) {
    if (_done) callback(_result);
    else _callback.Add(callback);
}
void SaveOperation::Finish(bool result) {
    if (_done) return DebugUtils::LogFormat(DebugLevel::Error, "Save operation \"{0}\" already was finished", id);
    _done = true;
    _result = result;
    _callback(result);
    _callback.Clear();
}

bool PersistentDataStorageProvider::Load(const std::string& key, const TextTaker& take) { return DataFolder::Load(key, take); }
std::shared_ptr<SaveOperation> PersistentDataStorageProvider::Save(const std::string& key, SharedText text, bool immediate) {
    auto operation = Make<SaveOperation>(_operationIndex++);
    DebugUtils::LogFormat(DebugLevel::Debug, "Save immediate: {0}", immediate);
    if (immediate)
        operation->Finish(DataFolder::Write(key, text.ToString(), DataFolder::KeepPrevious));
    else
        DataFolder::WriteLater(
            key, std::move(text), [operation](bool written) { operation->Finish(written); }, DataFolder::KeepPrevious);
    return operation;
}

bool PrefsDataStorageProvider::Load(const std::string& key, const TextTaker& take) {
    std::string text = Preferences::GetText(key);
    if (!text.empty()) take(text);
    return true;
}
std::shared_ptr<SaveOperation> PrefsDataStorageProvider::Save(const std::string& key, SharedText text, bool) {
    Preferences::SetText(key, text.ToString());
    auto operation = Make<SaveOperation>(_operationIndex++);
    operation->Finish(Preferences::Flush());
    return operation;
}

IDataStorageProvider* TestDataStorageProvider::RealProvider() const {
    for (auto* provider : AppComponentRegistry::GetAll<IDataStorageProvider>())
        if (provider != this) return provider;
    return nullptr;
}
bool TestDataStorageProvider::Load(const std::string& key, const TextTaker& take) {
    auto* real = RealProvider();
    return real && real->Load(key, take);
}
std::shared_ptr<SaveOperation> TestDataStorageProvider::Save(const std::string& key, SharedText text, bool immediate) {
    auto operation = Make<SaveOperation>(_operationIndex++);
    auto answer = [provider = Ref(this), key, text, immediate, operation](bool goesThrough) {
        auto* real = provider ? provider->RealProvider() : nullptr;
        if (!real || !goesThrough) return operation->Finish(false);
        real->Save(key, text, immediate)->AddCallback({operation.get(), &SaveOperation::Finish});
    };
    Extended::RequestSimulation::Ask<bool>("Save \"" + key + "\" data", {{"Error", false}, {"Success", true}}, answer);
    return operation;
}

KORVASTEL_TYPE(IDataStorageProvider, "Korvastel.KX") {}
KORVASTEL_TYPE(PersistentDataStorageProvider, "Korvastel.KX") {}
KORVASTEL_TYPE(PrefsDataStorageProvider, "Korvastel.KX") {}
KORVASTEL_TYPE(TestDataStorageProvider, "Korvastel.KX") {}

} // namespace Korvastel::KX::Storage
