#include "game/campaign/requests/campaign_request.h"
#include "engine/app/log.h"
#include "framework/content/components/app_component_registry.h"
#include "framework/core/jobs/async_job_chain.h"
#include "framework/core/jobs/async_job_utils.h"
#include "game/battle/session/battle_request_utils.h"
#include "game/campaign/balance/campaign_balance.h"

namespace Korvastel::KX::Campaign {

using Battle::BattleRequestUtils::CheckBattleRequestPrice;
using Jobs::AsyncJobUtils;

static const CampaignStageBalance* BalanceOf(const std::string& stageId) {
    auto* balance = AppComponents::AppComponentRegistry::Get<ICampaignBalanceContainer>();
    return balance ? balance->FindStage(stageId) : nullptr;
}

CampaignBattleStartRequest::CampaignBattleStartRequest(const std::string& stageId) : _stageId(stageId) {
    auto* stage = BalanceOf(stageId);
    if (stage && stage->battleTypeInfo) _request = stage->battleTypeInfo->CreateRequest(stageId);
    else Log::Error("Unknown battle type of {0}", stageId);
}
void CampaignBattleStartRequest::AddModifier(std::shared_ptr<Battle::IBattleStartParamsModifier> modifier) {
    if (_request) _request->AddModifier(std::move(modifier));
}

void CampaignBattleStartRequest::StartBattle(Transactions::AppTransaction& transaction, const Callback<bool>& callback) {
    auto chain = Make<Extended::AsyncJobChain>();
    auto self = Korvastel::Share(*this);
    auto owner = Korvastel::Share(transaction);
    chain->AddJob(AsyncJobUtils::JobFromAction<bool>([self] { return self->_request != nullptr; }), 1, "Check request");
    chain->AddJob(AsyncJobUtils::JobFromAction<bool>([self, owner](Callback<bool> done) {
                      auto* stage = BalanceOf(self->_stageId);
                      std::shared_ptr<Economy::IPrice> price = self->freePrice || !stage ? Make<Economy::FreePrice>() : stage->price;
                      CheckBattleRequestPrice(*owner, price, done);
                  }), 1, "Check price");
    chain->AddJob(AsyncJobUtils::JobFromAction<bool>([self, owner](Callback<bool> done) { self->_request->StartBattle(*owner, done); }), 1,
                  "Start request");
    AsyncJobUtils::Start(chain, [callback](Extended::AsyncJobChain& ended) {
        if (auto* failed = ended.failedStep())
            Log::Warning("Battle start failed on step {0}/{1} \"{2}\"", failed->index, ended.stepCount(), failed->name);
        callback(ended.result());
    });
}

KORVASTEL_TYPE(CampaignBattleTypeInfo, "Korvastel.KX") {}

} // namespace Korvastel::KX::Campaign
