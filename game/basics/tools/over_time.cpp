#include "game/basics/tools/over_time.h"
#include "engine/time/clock.h"

namespace Korvastel::KX::Battle {

Routine OverTime(float length, std::function<void(float part)> show) {
    double startedAt = Time::now();
    while (Time::now() < startedAt + length) {
        show(static_cast<float>(Time::now() - startedAt) / length);
        co_await NextFrame();
    }
    show(1);
}
Routine After(float seconds, std::function<void()> call) {
    if (seconds > 0) co_await Seconds(seconds);
    call();
}

} // namespace Korvastel::KX::Battle
