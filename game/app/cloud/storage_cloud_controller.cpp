#include "game/app/cloud/storage_cloud_controller.h"
#include "framework/core/jobs/async_job_utils.h"
#include "game/app/logging/debug_utils.h"
#include "game/app/server/identifier_controller.h"
#include "game/app/storage/storage_controller.h"

namespace Korvastel::KX::Cloud {

using Storage::StorageController;
using Transactions::TransactionMiddlewares;

void StorageCloudController::OnSwitchOn() {
    BaseAppComponent::OnSwitchOn();
    TransactionMiddlewares::Add(TransactionMiddlewares::afterSave(), *this);
}
void StorageCloudController::OnSwitchOff() {
    BaseAppComponent::OnSwitchOff();
    TransactionMiddlewares::Remove(TransactionMiddlewares::afterSave(), *this);
}

void StorageCloudController::HandleTransaction(Transactions::AppTransaction& transaction) {
    if (std::find(transactions.begin(), transactions.end(), transaction.context) != transactions.end()) SaveStorage(true);
}

HashPtr StorageCloudController::CreateSyncData() const {
    auto* storage = AppComponentRegistry::Get<StorageController>();
    auto data = std::make_shared<Json::Hash>();
    data->Set("id", Server::IdentifierController::registeredId());
    data->Set("profile", '"' + storage->localDataStorageController().SerializeStorageData() + '"');
    data->Set("fileId", storage->maintenance().fileId());
    data->Set("fileIndex", storage->maintenance().fileIndex());
    return data;
}

void StorageCloudController::SaveStorage(bool canRelogin, const Callback<SaveResult>& callback) {
    auto* api = AppComponentRegistry::Get<IStorageCloudApi>();
    if (!api || !api->isAvailable() || std::exchange(_isExchanging, true)) return callback(SaveResult::Error);
    _canRelogin = canRelogin;
    _callback = callback;
    exchangeStarted();
    Jobs::AsyncJobUtils::Start(api->Sync(CreateSyncData()), [self = Ref(this)](IAsyncJob<CloudSyncResult>& job) {
        if (self) self->HandleReply(job.result());
    });
}

void StorageCloudController::HandleReply(const CloudSyncResult& reply) {
    if (reply.error) {
        DebugUtils::LogFormat(DebugLevel::Debug, "Error in sync request");
        return Finish(SaveResult::Error);
    }
    if (!reply.needSync) return Finish(SaveResult::Success);
    DebugUtils::LogFormat(DebugLevel::Debug, "Write profile from server:\n\"{0}\"", reply.profile);
    AppComponentRegistry::Get<StorageController>()->Restore(reply.profile, [self = Ref(this)](bool restored) {
        DebugUtils::LogFormat(DebugLevel::Debug, "Write profile from server result: {0}", restored);
        if (self) self->Finish(restored ? SaveResult::Restore : SaveResult::Error);
    });
}

void StorageCloudController::Finish(SaveResult result) {
    _result = result;
    exchangeFinished();
    if (!_canRelogin || result != SaveResult::Restore) return End();
    if (auto* relogin = AppComponentRegistry::Get<IRelogin>()) return relogin->Relogin(false, {this, &StorageCloudController::End});
    DebugUtils::LogFormat(DebugLevel::Error, "Nothing here loads the player's data anew. The server's copy is taken at the next start.");
    End();
}

void StorageCloudController::End() {
    _isExchanging = false;
    std::exchange(_callback, {})(_result);
}

KORVASTEL_TYPE(StorageCloudController, "Korvastel.KX") { type.Field("_transactions", &StorageCloudController::transactions); }

} // namespace Korvastel::KX::Cloud
