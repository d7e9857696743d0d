#pragma once
#include "framework/content/components/base_app_component.h"
#include "framework/core/state/bool_request.h"
#include "game/app/action_queue/action_queue.h"

namespace Korvastel::KX::ActionQueue {

// Shows the items of a source one after another. Each is completed, and saved, in a transaction of its own.
class ActionQueueController : public BaseAppComponent {
public:
    void ShowQueue(const std::shared_ptr<IActionQueueSource>& source); // does nothing for the source that it is showing
    void Clear(); // abandons the item that is shown; it stays queued
    // While anybody asks for it no new item is shown.
    void SetWaiting(bool wait);
    bool isShowing() const { return _isShowing; }
private:
    class ItemJob;
    Routine ShowItems(std::shared_ptr<IActionQueueSource> source);
    std::shared_ptr<IActionQueueSource> _currentSource;
    std::shared_ptr<ItemJob> _currentJob;
    RoutineHandle _routine;
    Extended::BoolRequest _waitRequest;
    bool _isShowing = false;
};

} // namespace Korvastel::KX::ActionQueue
