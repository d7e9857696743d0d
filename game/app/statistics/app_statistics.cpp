#include "game/app/statistics/app_statistics.h"
#include "framework/core/json/json_values_utils.h"
#include "game/app/storage/stored_count.h"
#include "game/app/transactions/transaction_components.h"

namespace Korvastel::KX::Statistics {

using Json::JsonValuesUtils;

void ProfileStatistics::AddNewSession() {
    if (_sessionCount == 0) _createdAt = DateTime::UtcNow();
    ++_sessionCount;
}
void ProfileStatistics::Clear() {
    _sessionCount = 0;
    _createdAt = DateTime(0, DateTime::Kind::Utc);
}
void ProfileStatistics::Reload(const HashPtr& data) {
    _sessionCount = Storage::ReadCount(data, "sessionCount");
    _createdAt = JsonValuesUtils::GetDateTime(data, "createdAt", DateTime(0, DateTime::Kind::Utc)).ToUtc();
}
void ProfileStatistics::Write(const HashPtr& data) const {
    data->Set("sessionCount", _sessionCount);
    JsonValuesUtils::Set(data, "createdAt", _createdAt);
}

void AppStatisticsController::Reload(const HashPtr& data) {
    _profileStatistics->Reload(JsonValuesUtils::GetChildOrCreate(data, "profile"));
}
void AppStatisticsController::Write(const HashPtr& data) {
    _profileStatistics->Write(JsonValuesUtils::GetChildOrCreate(data, "profile"));
}
void AppStatisticsController::HandleLoginTransaction(Transactions::AppTransaction& transaction) {
    _profileStatistics->AddNewSession();
    Transactions::AppTransactionUtils::AddStorageChange(transaction, *this);
}

void AppStatisticsController::OnSwitchOn() {
    BaseAppComponent::OnSwitchOn();
    AppComponentRegistry::AddComponent(*_profileStatistics);
}
void AppStatisticsController::OnSwitchOff() {
    BaseAppComponent::OnSwitchOff();
    AppComponentRegistry::RemoveComponent(*_profileStatistics);
}

KORVASTEL_TYPE(AppStatisticsController, "Korvastel.KX") {}

} // namespace Korvastel::KX::Statistics
