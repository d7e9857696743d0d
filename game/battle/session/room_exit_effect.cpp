#include "game/battle/session/room_exit_effect.h"

namespace Korvastel::KX::Battle {

void RoomExitEffect::OnSwitchOn() {
    AppComponentRegistry::AddComponent(*this);
    Deactivate();
}
void RoomExitEffect::OnSwitchOff() { AppComponentRegistry::RemoveComponent(*this); }
void RoomExitEffect::Activate() {
    _active = true;
    MarkAsChanged();
    activate();
}
void RoomExitEffect::Deactivate() {
    _active = false;
    MarkAsChanged();
    deactivate();
}

KORVASTEL_TYPE(RoomExitEffect, "Korvastel.KX") {
    type.Property("active", &RoomExitEffect::active);
    type.Event("activate", &RoomExitEffect::activate);
    type.Event("deactivate", &RoomExitEffect::deactivate);
}

} // namespace Korvastel::KX::Battle
