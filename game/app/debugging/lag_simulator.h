#pragma once
#include "engine/scene/component.h"

namespace Korvastel::KX::Debugging {

// For developers: makes every frame and physics step take longer, to see how the game bears slow devices. Seconds.
class LagSimulator : public Component {
public:
    float updateLag = 0, fixedUpdateLag = 0;
    static void DoLag(float seconds);
    void OnFrame() override { DoLag(updateLag); }
    void OnPhysicsStep() override { DoLag(fixedUpdateLag); }
};

} // namespace Korvastel::KX::Debugging
