#pragma once
#include "engine/scene/component.h"
#include "engine/time/clock.h"

namespace Korvastel::Utils {

// Routines that are stopped and restarted by their method, and calls that wait. What waits stops, without the call, when its component
// is destroyed or its scene object is switched off; a disabled component goes on waiting.
class ComponentRoutineUtils {
public:
    //     ComponentRoutineUtils::RestartRoutine(*this, &Music::FadeTo, volume);
    template<class C, class M, class... Args> static RoutineHandle StartRoutine(C& script, M routine, Args... arguments) {
        return script.StartRoutine((script.*routine)(std::move(arguments)...), Member(routine));
    }
    template<class M> static void StopRoutine(Component& script, M routine) { script.StopRoutinesOf(Member(routine)); }
    template<class C, class M, class... Args> static RoutineHandle RestartRoutine(C& script, M routine, Args... arguments) {
        StopRoutine(script, routine);
        return StartRoutine(script, routine, std::move(arguments)...);
    }

    // Each calls back inside the call when there is nothing to wait for.
    static RoutineHandle WaitFrames(Component& script, int32_t frames, Callback<> onEnd);
    static RoutineHandle WaitTime(Component& script, float seconds, Callback<> onEnd); // of game time
    static RoutineHandle WaitForEndOfFrame(Component& script, Callback<> callback);
    // While condition(script) holds, asked once a frame.
    template<class C, class F> static RoutineHandle WaitWhile(C& script, F condition, Callback<> onEnd) {
        return WaitUntil(script, [&script, condition = std::move(condition)]() mutable { return !condition(script); }, std::move(onEnd));
    }
private:
    static RoutineHandle WaitUntil(Component& script, std::function<bool()> condition, Callback<> onEnd);
};

// For a routine: by the device's clock, which neither a paused game nor a slow frame holds up.
inline auto WaitForRealtimeSeconds(double seconds) {
    return Until([endAt = Time::realNow() + seconds] { return Time::realNow() >= endAt; });
}

} // namespace Korvastel::Utils
