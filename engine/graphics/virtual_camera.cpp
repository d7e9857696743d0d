#include "engine/graphics/virtual_camera.h"
#include "engine/physics/collider.h"
#include "engine/scene/guard.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/switched_on.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"

namespace Korvastel {

static SwitchedOn<VirtualCamera> cameras;
static const FrameHook move(FrameStage::Cameras, [] {
    for (auto* camera : cameras) Guard(camera, "Move", [&] { camera->Move(); });
});

void VirtualCamera::OnSwitchOn() { cameras.Add(*this); }
void VirtualCamera::OnSwitchOff() {
    cameras.Remove(*this);
    _followed = nullptr;
}

void VirtualCamera::Move() {
    if (!follow) return;
    Vector2 goal = follow->position().xy();
    float slowness = damping;
    auto* confiner = sceneObject().Get<CameraConfiner>();
    if (confiner && confiner->enabled() && confiner->boundingShape) {
        Vector2 nearest = confiner->boundingShape->Nearest(goal);
        if (std::exchange(goal, nearest) != nearest) slowness = std::max(slowness, confiner->damping);
    }
    Vector3 place = transform().position();
    if (slowness > 0 && _followed == follow) goal = Lerp(goal, place.xy(), std::pow(0.1f, Time::delta() / slowness));
    _followed = follow;
    transform().setPosition({goal.x, goal.y, place.z});
}

KORVASTEL_TYPE(VirtualCamera, "Korvastel.Engine") {
    type.Field("follow", &VirtualCamera::follow);
    type.Field("damping", &VirtualCamera::damping);
}
KORVASTEL_TYPE(CameraConfiner, "Korvastel.Engine") {
    type.Field("boundingShape", &CameraConfiner::boundingShape);
    type.Field("damping", &CameraConfiner::damping);
}

} // namespace Korvastel
