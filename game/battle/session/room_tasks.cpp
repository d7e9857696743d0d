#include "game/battle/session/room_tasks.h"
#include "game/battle/session/battle_room.h"
#include "game/battle/session/battle_session.h"

namespace Korvastel::KX::Battle {

void BattleRoomTaskUpdater::InitializeRoom(BattleRoom& room) {
    _tasks.clear();
    for (auto* task : room.componentStorage().GetComponents<IBattleRoomTask>()) _tasks.push_back(Korvastel::Share(*task));
}
void BattleRoomTaskUpdater::RoomStart(BattleRoom& room) {
    _started = true;
    ContinueTask(room);
}
void BattleRoomTaskUpdater::ClearRoom(BattleRoom&) {
    _tasks.clear();
    _started = false;
    _currentTask = nullptr;
}

void BattleRoomTaskUpdater::ContinueTask(BattleRoom& room) {
    while (!_tasks.empty())
        if (StartNextTask(room)) return;
    room.FinishRoom();
}
bool BattleRoomTaskUpdater::StartNextTask(BattleRoom& room) {
    auto task = _currentTask = std::move(_tasks.front());
    _tasks.pop_front();
    if (Guard(&task->object(), "Start", [&] { task->Start(room); })) return true;
    _currentTask = nullptr;
    return false;
}
void BattleRoomTaskUpdater::FinishCurrentTask(BattleRoom& room) {
    auto task = _currentTask;
    Guard(&task->object(), "Finish", [&] { task->Finish(room); });
    _currentTask = nullptr;
}

void BattleRoomTaskUpdater::Update(BattleRoom& room) {
    auto task = _currentTask;
    if (!_started || !task) return;
    if (room.battleSession && room.battleSession->IsPaused()) return; // no news under a question to the player
    if (!task->done()) return task->Update();
    FinishCurrentTask(room);
    ContinueTask(room);
}

void QueueRoomTask::Start(BattleRoom& room) {
    _room = &room;
    StartNextTask();
}
void QueueRoomTask::StartNextTask() {
    _currentTask = nullptr;
    bool isWhole = Guard(this, "StartNextTask", [&] {
        if (nextTaskProvider) _currentTask = nextTaskProvider();
        if (_currentTask) _currentTask->Start(*_room);
    });
    if (!isWhole || !_currentTask) _done = true;
}
void QueueRoomTask::Update() {
    auto task = _currentTask;
    if (!task) return;
    task->Update();
    if (!task->done()) return;
    Guard(&task->object(), "Finish", [&] { task->Finish(*_room); });
    StartNextTask();
}

} // namespace Korvastel::KX::Battle
