#pragma once
#include "game/actors/attachments/battle_attachments.h"

namespace Korvastel::KX::Battle {

// A marker below whom the player attacks. Like all that is attached it moves when the frame is ready: it stays with him as he is seen.
class TargetMarker final : public ActorAttachment {
public:
    using ActorAttachment::ActorAttachment;
    void Update() override;
};

} // namespace Korvastel::KX::Battle
