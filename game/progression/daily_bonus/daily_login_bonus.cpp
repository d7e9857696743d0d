#include "game/progression/daily_bonus/daily_login_bonus.h"
#include "framework/content/database/db_list.h"
#include "framework/content/factory/json_table.h"
#include "framework/core/json/json_values_utils.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/app/gui/gui_map.h"
#include "game/app/storage/stored_count.h"
#include "game/app/transactions/transaction_components.h"
#include "game/rewards/generator/reward_generator.h"
#include "game/rewards/items/reward_list_step.h"

namespace Korvastel::KX::DailyBonus {

using Extended::ServerTime;
using Json::JsonValuesUtils;
using Transactions::AppTransaction;
using Transactions::AppTransactionUtils;
using DayBalance = DailyLoginBonusBalanceContainer::DayBalance;

KORVASTEL_JSON(DayBalance) {
    json.Key("day", &DayBalance::day).Needed();
    json.Key("rewardId", &DayBalance::rewardId).Needed();
}
KORVASTEL_JSON(DailyLoginBonusBalanceContainer) { json.Key("days", &DailyLoginBonusBalanceContainer::dayList); }
static const DB::TextCheck section("Data", &Factory::Json::CheckText<DailyLoginBonusBalanceContainer>, "mornings");

std::string DailyLoginBonusBalanceContainer::GetDayReward(int32_t day) const {
    auto found = std::ranges::find(dayList, day, &DayBalance::day);
    return found == dayList.end() ? std::string() : found->rewardId;
}
void DailyLoginBonusBalanceContainer::Reload(const HashPtr& data) {
    Clear();
    Factory::Json::JsonTables::Read(*this, data);
    MarkAsChanged();
}

static IDailyLoginBonusBalanceContainer* Balance() { return AppComponentRegistry::Get<IDailyLoginBonusBalanceContainer>(); }

float DailyLoginBonusRewardController::timeLeft() const {
    float cooldown = Balance() ? Balance()->claimCooldown() : 0;
    return std::min(cooldown, Security::SyncTimerUtils::GetLeftSeconds(ServerTime::timer(), _lastClaimAt + TimeSpan::FromSeconds(cooldown)));
}

void DailyLoginBonusRewardController::Refresh() {
    _days.clear();
    for (int32_t day = 1; Balance() && day <= Balance()->days(); ++day) {
        auto& added = *_days.emplace_back(Make<DailyLoginBonusDay>());
        added.day = day;
        added.rewardId = Balance()->GetDayReward(day);
    }
    RefreshDays();
    SetupTimer();
    MarkAsChanged();
}
void DailyLoginBonusRewardController::RefreshDays() {
    for (auto& day : _days) {
        day->claimed = day->day <= _currentDayIndex;
        day->canClaim = day->day == currentDay();
        day->MarkAsChanged();
    }
}
void DailyLoginBonusRewardController::SetupTimer() {
    _cooldown->Clear();
    if (hasMoreDays()) _cooldown->AddEvent(ServerTime::timer(), timeLeft(), {this, &DailyLoginBonusRewardController::MarkAsChanged});
}

bool DailyLoginBonusRewardController::Claim() {
    if (timeLeft() > 0 || !hasMoreDays()) return false;
    auto& day = *_days[static_cast<size_t>(_currentDayIndex)];
    auto transaction = AppTransaction::Create("DailyLoginBonus", Format("DailyLoginBonus_{0:D3}", day.day), true);
    auto rewards = Rewards::Generator::RewardGeneratorUtils::GenerateRewards(day.rewardId);
    if (!rewards) return false;
    ActionQueue::Steps::RewardListStep::Queue(rewards->rewardItems(), *transaction);
    AppTransactionUtils::AddResourceChange(*transaction, Format("DailyLoginBonus_Day{0:D3}_Claim", day.day), -1);
    AppTransactionUtils::AddStorageChange(*transaction, *_storage);
    ++_currentDayIndex;
    _lastClaimAt = ServerTime::timer().now();
    transaction->Complete();
    RefreshDays();
    SetupTimer();
    MarkAsChanged();
    return true;
}

bool DailyLoginBonusRewardController::ForgetFutureClaim() {
    if (_lastClaimAt <= ServerTime::timer().now()) return false;
    _lastClaimAt = ServerTime::timer().now();
    SetupTimer();
    return true;
}

void DailyLoginBonusRewardController::HandleTutorialComplete(AppTransaction& transaction) {
    _lastClaimAt = ServerTime::timer().now();
    AppTransactionUtils::AddStorageChange(transaction, *_storage);
    SetupTimer();
    MarkAsChanged();
}

void DailyLoginBonusRewardController::Clear() {
    _currentDayIndex = 0;
    _lastClaimAt = DateTime(0, DateTime::Kind::Utc);
    _cooldown->Clear();
}
void DailyLoginBonusRewardController::Reload(const HashPtr& data) {
    _currentDayIndex = Storage::ReadCount(data, "currentDay");
    _lastClaimAt = JsonValuesUtils::GetDateTime(data, "lastClaimAt").ToUtc();
    RefreshDays();
    SetupTimer();
    MarkAsChanged();
}
void DailyLoginBonusRewardController::Write(const HashPtr& data) {
    data->Set("currentDay", _currentDayIndex);
    data->Set("lastClaimAt", _lastClaimAt);
}

void DailyLoginBonusController::OnSwitchOn() {
    BaseAppComponent::OnSwitchOn();
    _rewardController->Initialize(*this);
    AppComponentChanges::Subscribe<IDailyLoginBonusBalanceContainer>({_rewardController.get(), &DailyLoginBonusRewardController::Refresh});
    _rewardController->Refresh();
    AppComponentRegistry::AddComponent(*_rewardController);
}
void DailyLoginBonusController::OnSwitchOff() {
    BaseAppComponent::OnSwitchOff();
    AppComponentChanges::Unsubscribe<IDailyLoginBonusBalanceContainer>({_rewardController.get(), &DailyLoginBonusRewardController::Refresh});
    AppComponentRegistry::RemoveComponent(*_rewardController);
}
void DailyLoginBonusController::HandleLoginTransaction(AppTransaction& transaction) {
    if (_rewardController->ForgetFutureClaim()) AppTransactionUtils::AddStorageChange(transaction, *this);
}

void DailyLoginBonusMenuStart::Start(const Callback<>& callback) {
    auto* bonus = AppComponentRegistry::Get<DailyLoginBonusRewardController>();
    if (!bonus || !bonus->hasMoreDays() || bonus->timeLeft() > 0) return callback();
    Make<Menu::ShowGUIFormMenuStart>(DB::DBList::GetItem<GUI::GUIMap>().dailyLoginBonusFormInfo)->Start(callback);
}

static bool CanClaim(DailyLoginBonusRewardController& controller) { return controller.hasMoreDays() && controller.timeLeft() <= 0; }

class DailyLoginBonusRewardControllerModel : public Forms::Binding::ItemModelIChangeable {};
class DailyLoginBonusDayModel : public Forms::Binding::ItemModelIChangeable {};

KORVASTEL_TYPE(DailyLoginBonusBalanceContainer, "Korvastel.KX") {}
KORVASTEL_TYPE(DailyLoginBonusController, "Korvastel.KX") {}
KORVASTEL_TYPE(DailyLoginBonusRewardController, "Korvastel.KX") {}
KORVASTEL_TYPE(DailyLoginBonusRewardControllerModel, "Korvastel.KX") {
    using Controller = DailyLoginBonusRewardController;
    type.OfItem<Controller>("controller");
    type.OfItem("days", &Controller::days);
    type.OfItem("currentDay", &Controller::currentDay);
    type.OfItem("timeLeft", &Controller::timeLeft);
    type.OfItem("hasMoreDays", &Controller::hasMoreDays);
    type.OfItem("canClaim", &CanClaim);
    type.OfItem("hasBegun", [](Controller& controller) { return controller.currentDay() > 1 || CanClaim(controller); });
    type.OfItem("Claim", [](Controller& controller) { static_cast<void>(controller.Claim()); });
    type.OfItem("ClaimDay", [](Controller& controller, DailyLoginBonusDay*) { static_cast<void>(controller.Claim()); }); // only one can be claimed
}
KORVASTEL_TYPE(DailyLoginBonusDayModel, "Korvastel.KX") {
    type.OfItem<DailyLoginBonusDay>("loginDay");
    type.OfItem("day", &DailyLoginBonusDay::day);
    type.OfItem("rewardId", &DailyLoginBonusDay::rewardId);
    type.OfItem("canClaim", &DailyLoginBonusDay::canClaim);
    type.OfItem("claimed", &DailyLoginBonusDay::claimed);
}

} // namespace Korvastel::KX::DailyBonus
