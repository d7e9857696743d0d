#pragma once
#include "framework/content/components/base_app_component.h"

namespace Korvastel::KX::Tutorial {

// The battles that a new player fights before the menu opens for the first time.
class TutorialBattleQueue : public Object {
public:
    virtual bool NeedToPlay() const = 0;
};

// Without one a new player begins in the menu.
class TutorialBattleController : public BaseAppComponent {
public:
    virtual std::shared_ptr<TutorialBattleQueue> CreateBattleQueue() = 0;
    // Calls back with whether a battle has started.
    virtual void StartBattleQueue(const std::shared_ptr<TutorialBattleQueue>& queue, const Callback<bool>& callback) = 0;
};

} // namespace Korvastel::KX::Tutorial
