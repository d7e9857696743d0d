#include "game/campaign/results/battle_progress.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/battle/result/result_counters.h"
#include "game/campaign/stages/campaign_controller.h"

namespace Korvastel::KX::Campaign {

void DefaultBattleProgressResultInitializer::HandleResult(Battle::BattleSessionResult& result) {
    auto* counter = result.componentStorage.Get<Battle::Result::BattleRoomCounterComponent>();
    if (!counter) return;
    auto progress = Make<DefaultBattleProgressResultComponent>();
    if (auto* campaign = AppComponentRegistry::Get<CampaignController>()) progress->stage = campaign->FindStage(stageId);
    progress->completedRooms = counter->completedRooms;
    progress->totalRooms = totalRooms;
    result.AddComponent(progress, 0);
    result.MarkAsChanged();
}

class ItemModelDefaultBattleProgressResultComponent : public Binding::ItemModel {
public:
    DefaultBattleProgressResultComponent* component() const { return GetItem<DefaultBattleProgressResultComponent>(); }
    StagePtr stage() const { return component() ? component()->stage : nullptr; }
    int32_t completedRooms() const { return component() ? component()->completedRooms : 0; }
    int32_t totalRooms() const { return component() ? component()->totalRooms : 0; }
};

KORVASTEL_TYPE(DefaultBattleProgressResultComponent, "Korvastel.KX") {}
KORVASTEL_TYPE(ItemModelDefaultBattleProgressResultComponent, "Korvastel.KX") {
    type.Property("component", &ItemModelDefaultBattleProgressResultComponent::component);
    type.Property("stage", &ItemModelDefaultBattleProgressResultComponent::stage);
    type.Property("completedRooms", &ItemModelDefaultBattleProgressResultComponent::completedRooms);
    type.Property("totalRooms", &ItemModelDefaultBattleProgressResultComponent::totalRooms);
}

} // namespace Korvastel::KX::Campaign
