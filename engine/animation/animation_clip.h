#pragma once
#include "engine/animation/animation_curve.h"
#include "engine/content/asset.h"

namespace Korvastel {

class SceneObject;

// How one number of the animated object, or of something below it, goes over time.
struct ClipCurve {
    std::string path;      // "Hips/Leg"; empty for the animated object itself. What a model lacks is left out.
    std::string component; // its class; the transform when empty
    // "position", "rotation" (degrees) or "scale" of a transform; otherwise a property or an authored field. "position.x" and
    // "color.a" are one of its numbers, without a letter the curve moves all of them.
    std::string property;
    AnimationCurve curve;
};

// Calls a method without arguments on the components of the animated object.
struct ClipEvent {
    std::string function;
    float time = 0;
    mutable bool unheard = false; // no component had it; told once
};

// A movement: curves and events over some seconds. It lies in the package as NAME.asset.json and is never changed once it plays.
class AnimationClip final : public Asset {
public:
    float length = 1;
    bool loop = false;
    std::vector<ClipCurve> curves;
    std::vector<ClipEvent> events;

    // Where a play is after some more seconds: in a clip that loops it runs on past the length, otherwise it stays within.
    double After(double time, double seconds) const;
    // The time that such a play shows.
    float Shown(double time) const;
    // Calls the events that a play has passed, the first moment included and the last one not, but for the end of the clip.
    void CallEvents(SceneObject& animated, double from, double to) const;
};

} // namespace Korvastel
