#include "game/campaign/harvesting/harvesting_controller.h"
#include "engine/math/rounding.h"
#include "framework/core/json/json_values_utils.h"
#include "game/app/storage/stored_count.h"
#include "game/app/transactions/transaction_components.h"

namespace Korvastel::KX::Harvesting {

using Json::JsonValuesUtils;
using Transactions::AppTransactionUtils;

int32_t HarvestingController::currentLevel() const { return Clamp(_level, IHarvestingBalanceContainer::GetMinLevel(), maxLevel()); }

void HarvestingController::OnSwitchOn() {
    BaseAppComponent::OnSwitchOn();
    _balance = AppComponentRegistry::Get<IHarvestingBalanceContainer>();
    WhileOn(_balance->changed(), &HarvestingController::OnBalanceChanged);
    HarvestingServices services{&Extended::ServerTime::timer(), _balance.get(), this};
    _rewardController->Initialize(services);
    _battleController->Initialize(services);
    _descriptionController->Initialize(_balance.get());
    _descriptionController->Refresh();
    OnLevelChanged();
    WhileOn(_rewardController->changed(), &HarvestingController::MarkAsChanged);
    WhileOn(_battleController->changed(), &HarvestingController::MarkAsChanged);
    AppComponentRegistry::AddComponents(parts());
}
void HarvestingController::OnSwitchOff() {
    BaseAppComponent::OnSwitchOff();
    AppComponentRegistry::RemoveComponents(parts());
}
void HarvestingController::OnAppPause(bool paused) {
    if (!paused && _rewardController->startsInFuture()) _rewardController->Restart(); // the player has set the clock right meanwhile
}

void HarvestingController::OnLevelChanged() {
    _rewardController->SetLevel(currentLevel());
    _battleController->SetLevel(currentLevel());
    _descriptionController->SetLevel(currentLevel());
    MarkAsChanged();
}
bool HarvestingController::IncreaseLevel(AppTransaction& transaction) {
    int32_t next = currentLevel() + 1;
    if (next > maxLevel()) return false;
    _level = next;
    AppTransactionUtils::AddStorageChange(transaction, *this);
    AppTransactionUtils::AddResourceChange(transaction, "HarvestingLevel", 1);
    OnLevelChanged();
    return true;
}

void HarvestingController::Clear() {
    _rewardController->Clear();
    _battleController->Clear();
    _level = 0;
}
void HarvestingController::Reload(const HashPtr& data) {
    _level = Storage::ReadCount(data, "level");
    OnLevelChanged();
    _rewardController->Reload(JsonValuesUtils::GetChildOrCreate(data, "reward"));
    _battleController->Reload(JsonValuesUtils::GetChildOrCreate(data, "battle"));
    MarkAsChanged();
}
void HarvestingController::Write(const HashPtr& data) {
    data->Set("level", _level);
    _rewardController->Write(JsonValuesUtils::GetChildOrCreate(data, "reward"));
    _battleController->Write(JsonValuesUtils::GetChildOrCreate(data, "battle"));
}

KORVASTEL_TYPE(HarvestingController, "Korvastel.KX") {}

} // namespace Korvastel::KX::Harvesting
