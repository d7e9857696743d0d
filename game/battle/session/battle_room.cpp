#include "game/battle/session/battle_room.h"
#include "engine/time/clock.h"
#include "game/app/logging/debug_utils.h"

namespace Korvastel::KX::Battle {

float BattleRoomResult::length() const { return static_cast<float>((finished ? finishedAt : Time::now()) - startedAt); }
void BattleRoomResult::Start() {
    started = true;
    startedAt = Time::now();
}
void BattleRoomResult::Finish() {
    finished = true;
    finishedAt = Time::now();
}

void BattleRoom::SetStartParams(std::shared_ptr<BattleRoomStartParams> startParams) {
    _startParams = std::move(startParams);
    _roomRandomSource->SetSeed(_startParams->seed);
    _startParams->componentStorage.InsertComponentsTo(_componentStorage);
}

void BattleRoom::StartRoom() {
    DebugUtils::LogFormat(DebugLevel::Debug, "Room start");
    result->roomNumber = roomIndex + 1;
    result->Start();
    InvokeRoomComponents<IRoomStartHandler>("RoomStart", [&](IRoomStartHandler& handler) { handler.RoomStart(*this); });
}
void BattleRoom::FinishRoom() {
    DebugUtils::LogFormat(DebugLevel::Debug, "Room finish");
    result->Finish();
    InvokeRoomComponents<IRoomFinishHandler>("Finish", [&](IRoomFinishHandler& handler) { handler.Finish(*this); });
    MarkAsChanged();
}
void BattleRoom::ClearRoom() {
    InvokeRoomComponents<IRoomInitializer>("ClearRoom", [&](IRoomInitializer& initializer) { initializer.ClearRoom(*this); });
}

void BattleRoom::OnFrame() {
    Dispatch<IRoomUpdater>(_componentStorage, "Update", [&](IRoomUpdater& updater) { updater.Update(*this); });
}

KORVASTEL_TYPE(BattleRoomResult, "Korvastel.KX") {
    type.Property("roomNumber", &BattleRoomResult::roomNumber);
    type.Property("length", &BattleRoomResult::length);
}
KORVASTEL_TYPE(BattleRoom, "Korvastel.KX") {
    type.Property("result", &BattleRoom::result);
    type.Property("roomIndex", &BattleRoom::roomIndex);
}

} // namespace Korvastel::KX::Battle
