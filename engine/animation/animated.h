#pragma once
#include "engine/animation/rig.h"

namespace Korvastel {

// What poses its object and those below it, once a frame: after OnFrame and the routines, before OnLateFrame.
class Animated : public Component {
public:
    bool unscaledTime = false; // goes on while the game is paused

    // Lets so many seconds pass and shows the pose; 0 shows it at once.
    virtual void Update(float seconds) = 0;
    // After objects below were added or replaced: clips look for what they move anew.
    void Rebind() { _rig.Rebind(); }

    void OnSwitchOn() override;
    void OnSwitchOff() override;
protected:
    Rig _rig;
};

} // namespace Korvastel
