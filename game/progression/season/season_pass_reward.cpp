#include "game/progression/season/season_pass_reward.h"
#include "framework/content/factory/json_table.h"
#include "game/progression/season/season_controller.h"
#include "game/rewards/generator/reward_generator.h"

namespace Korvastel::KX::Rewards {

void BattlePassRewardItem::Apply(AppTransaction& transaction) {
    if (auto* controller = AppComponentRegistry::Get<BattlePass::BattlePassController>()) controller->ApplyPass(transaction);
}
KORVASTEL_JSON(BattlePassRewardItem) { json.Name("seasonPass"); }

class BattlePassGeneratorItem : public Generator::RewardGeneratorLeaf {
public:
    std::shared_ptr<IRewardItem> Create(int32_t) const override { return Make<BattlePassRewardItem>(); }
};
KORVASTEL_JSON(BattlePassGeneratorItem) { json.Name("seasonPass"); }

KORVASTEL_TYPE(BattlePassRewardItem, "Korvastel.KX") {}
KORVASTEL_TYPE(BattlePassGeneratorItem, "Korvastel.KX") {}

} // namespace Korvastel::KX::Rewards
