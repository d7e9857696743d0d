#pragma once
#include "framework/content/database/db_item.h"
#include "game/battle/session/battle_start_params.h"
#include "game/battle/session/session_hooks.h"

namespace Korvastel::KX::Campaign {

// Starts the battle of a stage.
class ICampaignBattleRequest : public virtual Battle::IBattleRequest {
public:
    virtual const std::string& stageId() const = 0;
    virtual void AddModifier(std::shared_ptr<Battle::IBattleStartParamsModifier> modifier) = 0; // applied last
};

// How a stage is fought.
class CampaignBattleTypeInfo : public DB::DBItem {
public:
    virtual std::shared_ptr<ICampaignBattleRequest> CreateRequest(const std::string& stageId) = 0;
};

// The way into each battle of the map: is there such a battle, is it paid, does it begin?
class CampaignBattleStartRequest : public Object, public virtual ICampaignBattleRequest {
public:
    explicit CampaignBattleStartRequest(const std::string& stageId);
    bool freePrice = false;
    const std::string& stageId() const override { return _stageId; }
    void AddModifier(std::shared_ptr<Battle::IBattleStartParamsModifier> modifier) override;
    void StartBattle(Transactions::AppTransaction& transaction, const Callback<bool>& callback) override;
private:
    std::string _stageId;
    std::shared_ptr<ICampaignBattleRequest> _request;
};

} // namespace Korvastel::KX::Campaign
