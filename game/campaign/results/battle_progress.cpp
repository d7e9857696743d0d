#include "game/campaign/results/battle_progress.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/battle/result/result_counters.h"

namespace Korvastel::KX::Campaign {

void DefaultBattleProgressResultInitializer::HandleResult(Battle::BattleSessionResult& result) {
    auto* counter = result.componentStorage.Get<Battle::Result::BattleRoomCounterComponent>();
    if (!counter) return;
    auto progress = Make<DefaultBattleProgressResultComponent>();
    progress->completedRooms = counter->completedRooms;
    progress->totalRooms = totalRooms;
    result.AddComponent(progress, 0);
    result.MarkAsChanged();
}

class ItemModelDefaultBattleProgressResultComponent : public Binding::ItemModel {};

KORVASTEL_TYPE(DefaultBattleProgressResultComponent, "Korvastel.KX") {}
KORVASTEL_TYPE(ItemModelDefaultBattleProgressResultComponent, "Korvastel.KX") {
    type.OfItem<DefaultBattleProgressResultComponent>("component");
    type.OfItem("completedRooms", &DefaultBattleProgressResultComponent::completedRooms);
    type.OfItem("totalRooms", &DefaultBattleProgressResultComponent::totalRooms);
}

} // namespace Korvastel::KX::Campaign
