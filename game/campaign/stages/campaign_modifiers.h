#pragma once
#include "game/campaign/stages/campaign_request.h"

// What every battle of the map is given before it starts.
namespace Korvastel::KX::Campaign {

namespace ParamsModifiers {

class CampaignBattleModifier : public Object, public virtual Battle::IBattleStartParamsModifier {
public:
    explicit CampaignBattleModifier(ICampaignBattleRequest& r) : request(&r) {}
    Ref<ICampaignBattleRequest> request;
};
// The experience that the stage is worth.
class CampaignBattleProfileExpApplier : public CampaignBattleModifier {
public:
    using CampaignBattleModifier::CampaignBattleModifier;
    void Apply(Battle::BattleStartParams& battleStartParams) override;
};
// The perks among which the player chooses.
class CampaignPerkPoolApplier : public CampaignBattleModifier {
public:
    using CampaignBattleModifier::CampaignBattleModifier;
    void Apply(Battle::BattleStartParams& battleStartParams) override;
};
// Whoever in the app takes part.
class AppCampaignBattleInitializer : public CampaignBattleModifier {
public:
    using CampaignBattleModifier::CampaignBattleModifier;
    void Apply(Battle::BattleStartParams& battleStartParams) override;
};

} // namespace ParamsModifiers

namespace CampaignBattleRequestUtils {

std::shared_ptr<Battle::BattleStartParams> CreateStartParams(const std::string& stageId);
// New ones each time, to be applied in this order.
std::vector<std::shared_ptr<Battle::IBattleStartParamsModifier>> CreateStandardModifiers(ICampaignBattleRequest& request);
// Those, then what all battles have.
void AddStandardComponents(ICampaignBattleRequest& request, Battle::BattleStartParams& battleStartParams);
void ApplyBalanceModifiers(const ICampaignBattleRequest& request, Battle::BattleStartParams& battleStartParams);

} // namespace CampaignBattleRequestUtils

} // namespace Korvastel::KX::Campaign
