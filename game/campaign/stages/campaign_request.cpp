#include "game/campaign/stages/campaign_request.h"
#include "framework/core/jobs/async_job_chain.h"
#include "framework/core/jobs/async_job_utils.h"
#include "game/campaign/battle_start/battle_request_utils.h"
#include "game/campaign/stages/campaign_controller.h"
#include "game/campaign/stages/campaign_modifiers.h"

namespace Korvastel::KX::Campaign {

using namespace Battle;
using Jobs::AsyncJobUtils;

CampaignBattleStartRequest::CampaignBattleStartRequest(const std::string& stageId) : _stageId(stageId) {
    auto* campaign = AppComponentRegistry::Get<CampaignController>();
    auto stage = campaign ? campaign->FindStage(stageId) : nullptr;
    if (stage && stage->battleTypeInfo()) {
        _price = stage->price();
        _request = stage->battleTypeInfo()->CreateRequest(stageId);
    } else {
        Log::Error("Unknown battle type of {0}", stageId);
    }
}
void CampaignBattleStartRequest::AddModifier(std::shared_ptr<IBattleStartParamsModifier> modifier) {
    if (_request) _request->AddModifier(std::move(modifier));
}

void CampaignBattleStartRequest::StartBattle(Transactions::AppTransaction& transaction, const Callback<bool>& callback) {
    auto chain = Make<Extended::AsyncJobChain>();
    auto self = Korvastel::Share(*this);
    auto owner = Korvastel::Share(transaction);
    chain->AddJob(AsyncJobUtils::JobFromAction<bool>([self] { return self->_request != nullptr; }), 1, "Check request");
    chain->AddJob(AsyncJobUtils::JobFromAction<bool>([self, owner](Callback<bool> done) {
                      std::shared_ptr<Economy::IPrice> free = Make<Economy::FreePrice>();
                      BattleRequestUtils::CheckBattleRequestPrice(*owner, self->freePrice ? free : self->_price, done);
                  }), 1, "Check price");
    chain->AddJob(AsyncJobUtils::JobFromAction<bool>([self, owner](Callback<bool> done) { self->_request->StartBattle(*owner, done); }), 1,
                  "Start request");
    BattleRequestUtils::RunStartChain(chain, callback);
}

void BaseCampaignBattleRequest::StartBattle(Transactions::AppTransaction&, const Callback<bool>& callback) {
    auto params = CampaignBattleRequestUtils::CreateStartParams(_stageId);
    if (!BattleRequestUtils::CanSetOut(params->playerParams)) return callback(false);
    params->roomProvider = CreateRoomProvider(*params);
    if (!params->roomProvider) return callback(false);
    CampaignBattleRequestUtils::AddStandardComponents(*this, *params);
    CampaignBattleRequestUtils::ApplyBalanceModifiers(*this, *params);
    AddComponents(*params);
    for (auto& modifier : _modifiers) modifier->Apply(*params);
    BattleRequestUtils::StartBattle(params, callback);
}

KORVASTEL_TYPE(CampaignBattleTypeInfo, "Korvastel.KX") {}

} // namespace Korvastel::KX::Campaign
