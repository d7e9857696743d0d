#include "game/app/menu/leave_game.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"
#include "game/app/gui/app_helper.h"

namespace Korvastel::KX::Menu {

void LeaveGame::Back() {
    double now = Time::unscaledNow();
    if (now < _askedAt + SecondsToAnswer) return Frame::Quit();
    _askedAt = now;
    GUI::AppHelper::ShowLocalizedMessage("LeaveGame");
}

KORVASTEL_TYPE(LeaveGame, "Korvastel.KX") {}

} // namespace Korvastel::KX::Menu
