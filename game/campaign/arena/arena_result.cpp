#include "game/campaign/arena/arena_result.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/battle/result/result_counters.h"

namespace Korvastel::KX::Campaign::ArenaBattle {

void ArenaBattleProgressResultInitializer::HandleResult(Battle::BattleSessionResult& result) {
    auto* counter = result.componentStorage.Get<Battle::Result::BattleRoomCounterComponent>();
    if (!counter) return;
    auto progress = Make<ArenaBattleProgressResultComponent>();
    progress->completedRooms = counter->completedRooms;
    progress->currentCheckpoint = currentCheckpoint;
    progress->newCheckpoint = currentCheckpoint + (checkpointRoomAmount ? counter->completedRooms / checkpointRoomAmount : 0);
    result.AddComponent(progress, 0);
    result.MarkAsChanged();
}

class ItemModelArenaBattleProgressResultComponent : public Binding::ItemModel {};

KORVASTEL_TYPE(ArenaBattleProgressResultComponent, "Korvastel.KX") {}
KORVASTEL_TYPE(ItemModelArenaBattleProgressResultComponent, "Korvastel.KX") {
    using Progress = ArenaBattleProgressResultComponent;
    type.OfItem<Progress>("component");
    type.OfItem("completedRooms", &Progress::completedRooms);
    type.OfItem("currentCheckpoint", &Progress::currentCheckpoint);
    type.OfItem("newCheckpoint", &Progress::newCheckpoint);
    type.OfItem("hasNewCheckpoint", [](Progress& progress) { return progress.currentCheckpoint < progress.newCheckpoint; });
}

} // namespace Korvastel::KX::Campaign::ArenaBattle
