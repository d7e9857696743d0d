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

class ItemModelArenaBattleProgressResultComponent : public Binding::ItemModel {
public:
    ArenaBattleProgressResultComponent* component() const { return GetItem<ArenaBattleProgressResultComponent>(); }
    int32_t completedRooms() const { return component() ? component()->completedRooms : 0; }
    int32_t currentCheckpoint() const { return component() ? component()->currentCheckpoint : 0; }
    int32_t newCheckpoint() const { return component() ? component()->newCheckpoint : 0; }
    bool hasNewCheckpoint() const { return currentCheckpoint() < newCheckpoint(); }
};

KORVASTEL_TYPE(ArenaBattleProgressResultComponent, "Korvastel.KX") {}
KORVASTEL_TYPE(ItemModelArenaBattleProgressResultComponent, "Korvastel.KX") {
    type.Property("component", &ItemModelArenaBattleProgressResultComponent::component);
    type.Property("completedRooms", &ItemModelArenaBattleProgressResultComponent::completedRooms);
    type.Property("currentCheckpoint", &ItemModelArenaBattleProgressResultComponent::currentCheckpoint);
    type.Property("newCheckpoint", &ItemModelArenaBattleProgressResultComponent::newCheckpoint);
    type.Property("hasNewCheckpoint", &ItemModelArenaBattleProgressResultComponent::hasNewCheckpoint);
}

} // namespace Korvastel::KX::Campaign::ArenaBattle
