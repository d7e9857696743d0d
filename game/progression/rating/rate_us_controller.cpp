#include "game/progression/rating/rate_us_controller.h"
#include "engine/device/device.h"
#include "engine/device/platform_services.h"
#include "framework/content/factory/json_table.h"
#include "game/app/logging/debug_utils.h"
#include "game/campaign/stages/campaign_controller.h"

namespace Korvastel::KX::RateUs {

using KX::ActionQueue::ActionQueueUtils;

void RateUsController::OnSwitchOn() {
    BaseAppComponent::OnSwitchOn();
    _api = Make<Proxy::RateUsOnceInSession>(CreateApi());
}
std::shared_ptr<IRateUsApi> RateUsController::CreateApi() const {
    if (PlatformServices::current().review) return CreateGooglePlayApi();
    return Device::platform() == "Android" ? CreateGamedApi() : CreateIOSApi();
}
std::shared_ptr<IRateUsApi> RateUsController::CreateGooglePlayApi() const {
    return Make<GooglePlay::RateUsApi>(PlatformServices::current().review);
}
std::shared_ptr<IRateUsApi> RateUsController::CreateGamedApi() const {
    auto api = Make<Game::RateUsApi>();
    api->prefsKey = "kx_rate_us";
    api->formInfo = rateUsFormReference.get();
    api->url = Format("market://details?id={0}", Device::packageId());
    api->Reload();
    return api;
}

void RateUsController::Initialize(Campaign::ICampaignBattleRequest& request, Battle::BattleStartParams& battleStartParams) {
    auto* lock = lockedBy.get();
    battleStartParams.AddComponent(Make<RateUsBattleComponent>(request.stageId(), lock ? lock->name() : std::string()), 0);
}
void RateUsController::AskForReview(const Callback<>& callback) {
    DebugUtils::LogFormat(DebugLevel::Debug, "Ask for rate us");
    if (_api) return _api->AskForReview(callback);
    DebugUtils::LogFormat(DebugLevel::Debug, "No api for rate us");
    callback();
}

static bool IsCompleted(const std::string& stageId) {
    auto* campaign = AppComponentRegistry::Get<Campaign::CampaignController>();
    auto stage = campaign ? campaign->FindStage(stageId) : nullptr;
    return stage && stage->isCompleted();
}

RateUsBattleComponent::RateUsBattleComponent(std::string stageId, std::string lockedBy)
    : _stageId(std::move(stageId)), _lockedBy(std::move(lockedBy)), _wasCompleted(IsCompleted(_stageId)) {}

bool RateUsBattleComponent::IsLocked() const { return !_lockedBy.empty() && !IsCompleted(_lockedBy); }
void RateUsBattleComponent::HandleResult(Battle::BattleSessionResult& result, AppTransaction& transaction) {
    if (result.isCompleted && !_wasCompleted && !IsLocked()) CreateActionItem(transaction);
}
void RateUsBattleComponent::CreateActionItem(AppTransaction& transaction) {
    ActionQueueUtils::QueueSteps({Make<ActionQueue::RateUsStep>()}, transaction);
}

KORVASTEL_TYPE(RateUsController, "Korvastel.KX") {
    type.Field("lockedBy", &RateUsController::lockedBy);
    type.Field("rateUsFormReference", &RateUsController::rateUsFormReference).NotNull();
}

} // namespace Korvastel::KX::RateUs

namespace Korvastel::KX::RateUs::ActionQueue {

void RateUsStep::Start(const Callback<>& callback) {
    if (auto* controller = AppComponentRegistry::Find<RateUsController>()) controller->AskForReview(callback);
    else callback();
}

KORVASTEL_JSON(RateUsStep) { json.Name("rateUs"); }
KORVASTEL_TYPE(RateUsStep, "Korvastel.KX") {}

} // namespace Korvastel::KX::RateUs::ActionQueue
