#include "framework/core/routines/component_routine_utils.h"

namespace Korvastel::Utils {

namespace {

Routine AfterFrames(int32_t frames, Callback<> onEnd) {
    for (int32_t i = 0; i < frames; ++i) co_await NextFrame();
    onEnd();
}
Routine AfterTime(float seconds, Callback<> onEnd) {
    if (seconds > 0) co_await Seconds(seconds);
    onEnd();
}
Routine AtEndOfFrame(Callback<> callback) {
    co_await EndOfFrame();
    callback();
}
Routine When(std::function<bool()> condition, Callback<> onEnd) {
    auto wait = Until(std::move(condition));
    co_await wait;
    onEnd();
}

} // namespace

RoutineHandle ComponentRoutineUtils::WaitFrames(Component& script, int32_t frames, Callback<> onEnd) {
    return script.StartRoutine(AfterFrames(frames, std::move(onEnd)));
}
RoutineHandle ComponentRoutineUtils::WaitTime(Component& script, float seconds, Callback<> onEnd) {
    return script.StartRoutine(AfterTime(seconds, std::move(onEnd)));
}
RoutineHandle ComponentRoutineUtils::WaitForEndOfFrame(Component& script, Callback<> callback) { return script.StartRoutine(AtEndOfFrame(std::move(callback))); }
RoutineHandle ComponentRoutineUtils::WaitUntil(Component& script, std::function<bool()> condition, Callback<> onEnd) {
    return script.StartRoutine(When(std::move(condition), std::move(onEnd)));
}

} // namespace Korvastel::Utils
