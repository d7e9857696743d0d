#include "game/campaign/stages/stage_factories.h"
#include "framework/content/database/db_list.h"
#include "framework/core/reflection/reflection_utils.h"

namespace Korvastel::KX::Campaign {

const TypeInfo* CampaignStageTypeInfo::GetStageFactoryType() const {
    return Reflection::ReflectionUtils::DeserializeType(stageFactoryTypeName);
}

void StageUtils::SetBaseBalance(BaseStage& stage, const ICampaignBalanceContainer& balance) {
    static const CampaignStageBalance unknown;
    auto* row = balance.FindStageBalance(stage.id());
    if (!row) row = &unknown;
    stage._info = DB::DBList::GetItem<CampaignStageInfo>(stage.id());
    stage._isAvailable = row->available;
    stage._isHidden = row->hidden;
    stage._stageType = row->stageTypeInfo;
    stage._battleType = row->battleTypeInfo;
    stage._price = row->price;
}

void StageUtils::SetRelativeStages(BaseStage& stage, const std::vector<StagePtr>& stages, const ICampaignBalanceContainer& balance) {
    auto previousOf = [&](const std::string& id) {
        auto* row = balance.FindStageBalance(id);
        return row ? row->prev : std::string();
    };
    for (auto& other : stages) {
        if (&other->object() == &stage) continue;
        if (previousOf(stage.id()) == other->id()) stage._previousStages.emplace_back(other.get());
        else if (previousOf(other->id()) == stage.id()) stage._nextStages.emplace_back(other.get());
    }
    stage._isCutOff = stage._previousStages.empty() && !previousOf(stage.id()).empty();
}

class DefaultStageFactory : public StageFactory<DefaultCampaignStage> {
    void SetTypeBalance(DefaultCampaignStage& stage, const ICampaignBalanceContainer& balance) override {
        auto* typeBalance = balance.GetDefaultStageTypeBalance(stage.id());
        if (!typeBalance) return;
        stage.levelCount = typeBalance->roomAmount;
        for (auto& row : typeBalance->milestones) {
            auto& milestone = *stage.milestones.emplace_back(Make<CampaignMilestone>());
            milestone.stage = &stage;
            milestone.room = row.room;
            milestone.rewardId = row.rewardId;
            milestone.rewardItems = row.rewardItems;
        }
    }
};

KORVASTEL_TYPE(CampaignStageTypeInfo, "Korvastel.KX") {
    type.Field("_stageFactoryTypeName", &CampaignStageTypeInfo::stageFactoryTypeName).TypeName<ICampaignStageFactory>();
}
KORVASTEL_TYPE(DefaultStageFactory, "Korvastel.KX") {}

} // namespace Korvastel::KX::Campaign
