#include "game/basics/tools/over_time.h"
#include "game/basics/tools/behaviour_duration.h"

namespace Korvastel::KX::Battle {

Routine OverTime(float length, std::function<void(float part)> show) {
    BehaviourDuration time;
    time.Restart(length);
    while (time.isActive()) {
        show(time.progress());
        co_await NextFrame();
    }
    show(1);
}
Routine After(float seconds, std::function<void()> call) {
    if (seconds > 0) co_await Seconds(seconds);
    call();
}

} // namespace Korvastel::KX::Battle
