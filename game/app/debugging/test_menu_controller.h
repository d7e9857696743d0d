#pragma once
#include "engine/scene/component.h"
#include "game/app/debugging/test_menu.h"

namespace Korvastel::KX::Debugging {

// The hidden menu of developers: only their content places it, with parts beside it. It opens at the back-quote key or ten taps while
// the settings or the battle's pause are shown, and then has the input for itself, until the same gesture, its button or the back key
// closes it.
class TestMenuController : public Component {
public:
    // A part of the gesture. Watches the input of each frame until it is ready.
    class IMenuCondition {
    public:
        virtual ~IMenuCondition() = default;
        virtual bool isReady() const = 0;
        virtual void Update() = 0;
        virtual void Reset() = 0;
    };
    bool opened() const { return _opened; }
    void Close();

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDrawOverlay() override;
    void OnSwitchOff() override { Close(); }
private:
    void Open();
    bool _opened = false;
    std::vector<Ref<Component>> _eventSystems; // switched off while it is open
    std::shared_ptr<IMenuCondition> _menuCondition;
};

} // namespace Korvastel::KX::Debugging
