#pragma once
#include "engine/scene/component.h"
#include "engine/sound/mixer.h"

namespace Korvastel {

// Where sounds are heard from. There should be one; of several the first that is on counts.
class AudioListener final : public Component {
public:
    // Of a sound at a point: its spatial part comes from its side and fades evenly until the distance where it can't be heard any
    // more. Without a listener nothing is spatial.
    static Loudness Hear(Vector3 point, float spatialBlend, float maxDistance);

    void OnSwitchOn() override;
    void OnSwitchOff() override;
};

} // namespace Korvastel
