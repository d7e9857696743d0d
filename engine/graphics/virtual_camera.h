#pragma once
#include "engine/scene/transform.h"

namespace Korvastel {

class Collider;

// Follows a target within the plane; its own height stays. The camera hangs below it, at its distance and angle. It moves before any
// OnLateFrame, which thus finds the picture as it will be drawn.
class VirtualCamera : public Component {
public:
    Ref<Transform> follow; // one that is new is reached at once
    float damping = 0;     // seconds in which it makes nine tenths of its way

    void Move();
    void OnSwitchOn() override;
    void OnSwitchOff() override;
private:
    Ref<Transform> _followed;
};

// Keeps the virtual camera on the same object within a shape.
class CameraConfiner : public Component {
public:
    Ref<Collider> boundingShape;
    float damping = 0; // the same, while the target lies outside
};

} // namespace Korvastel
