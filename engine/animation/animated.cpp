#include "engine/animation/animated.h"
#include "engine/scene/pass.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"

namespace Korvastel {

static Pass animated;

void Animated::OnSwitchOn() { animated.Add(*this); }
void Animated::OnSwitchOff() { animated.Remove(*this); }

static const FrameHook animatedHook(FrameStage::Animation, [] {
    animated.Call("Update", [](Component& component) {
        auto& self = static_cast<Animated&>(component);
        self.Update(self.unscaledTime ? Time::unscaledDelta() : Time::delta());
    });
});

KORVASTEL_TYPE(Animated, "Korvastel.Engine") {
    type.Field("unscaledTime", &Animated::unscaledTime);
    type.Method("Rebind", &Animated::Rebind);
}

} // namespace Korvastel
