#include "game/app/transactions/transaction_components.h"

namespace Korvastel::KX::Transactions {

void AppTransactionStorageChanges::Add(Storage::IStorageWriter& writer) {
    if (std::find(_storageChanges.begin(), _storageChanges.end(), &writer) == _storageChanges.end()) _storageChanges.emplace_back(&writer);
}

void AppTransactionUtils::Complete(AppTransaction& transaction, const Callback<>& callback) {
    AddCompleteCallback(transaction, [callback](AppTransaction&) { callback(); });
    transaction.Complete();
}
void AppTransactionUtils::AddCompleteCallback(AppTransaction& transaction, Callback<AppTransaction&> callback) {
    transaction.componentStorage.Add(Make<AppTransactionCompleteAction>(std::move(callback)));
}
void AppTransactionUtils::AddStorageChange(AppTransaction& transaction, Storage::IStorageWriter& writer) {
    GetTransactionComponent<AppTransactionStorageChanges>(transaction).Add(writer);
}
void AppTransactionUtils::AddResourceChange(AppTransaction& transaction, const std::string& resource, float value) {
    GetTransactionComponent<AppTransactionResourceChanges>(transaction).customResources[resource] += value;
}
void AppTransactionUtils::AddPriceSource(AppTransaction& transaction, ObjectPtr price) {
    GetTransactionComponent<AppTransactionResourceChanges>(transaction).prices.push_back(std::move(price));
}

} // namespace Korvastel::KX::Transactions
