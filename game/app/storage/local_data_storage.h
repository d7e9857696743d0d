#pragma once
#include "game/app/storage/storage_sections.h"

namespace Korvastel::KX::Storage {

// The player's sections and the file that they lie in. Each save holds the state of its moment; who writes it keeps their order.
class LocalDataStorageController : public Object {
public:
    std::string key;

    // False when the newest text can't be read now. Sections that were loaded before keep what they hold then; else they get what the
    // text before it holds.
    bool LoadStorage();
    std::string SerializeStorageData() const { return _storageImplementation->Serialize().ToString(); }
    void SaveStorage(bool immediate, const Callback<bool>& callback) { SaveStorageDirect(_storageImplementation->Serialize(), immediate, callback); }
    void SaveStorageDirect(SharedText text, bool immediate, const Callback<bool>& callback);
    StorageImplementation& storageImplementation() { return *_storageImplementation; }

    // The sections of such a text, or none when it is damaged: the game writes none without sections.
    static std::shared_ptr<StorageImplementation> Decode(const std::string& text);
private:
    std::shared_ptr<StorageImplementation> _storageImplementation = Make<StorageImplementation>();
};

} // namespace Korvastel::KX::Storage
