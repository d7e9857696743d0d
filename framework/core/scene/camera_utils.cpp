#include "framework/core/scene/camera_utils.h"

namespace Korvastel::Utils {

Camera* CameraUtils::GetMainCamera() {
    static Ref<Camera> mainCam;
    if (!mainCam) mainCam = Camera::Main();
    return mainCam.get();
}

} // namespace Korvastel::Utils
