#include "game/app/server/identifier_controller.h"
#include "engine/device/device.h"
#include "game/app/logging/debug_utils.h"
#include "game/app/storage/data_storage_provider.h"

namespace Korvastel::KX::Server {

void IdentifierController::Load() {
    auto* provider = AppComponentRegistry::Get<Storage::IDataStorageProvider>();
    bool isRead = provider && provider->Load(key, _id);
    if (isRead && !_id.empty()) return;
    _id = Device::NewGuid();
    // One that can't be read now may be readable at the next start: it must stay.
    if (isRead) provider->Save(key, _id, true);
    else DebugUtils::LogFormat(DebugLevel::Warning, "Can't read the identifier of this installation. Another one is used until the next start.");
}

std::string IdentifierController::registeredId() {
    auto* controller = AppComponentRegistry::Get<IdentifierController>();
    return controller ? controller->id() : "";
}

KORVASTEL_TYPE(IdentifierController, "Korvastel.KX") { type.Field("_key", &IdentifierController::key).NotEmpty(); }

} // namespace Korvastel::KX::Server
