#include "game/battle/hud/battle_gui.h"
#include "game/battle/session/battle_session.h"

namespace Korvastel::KX::Battle {

// Who comes back to the game finds his battle as he left it.
class BattleAppEventHandler : public Component {
public:
    void OnAppPause(bool paused) override {
        auto* session = AppComponentRegistry::Get<BattleSession>();
        if (paused && session && !session->IsPaused()) BattleSessionUtils::ShowPauseScreen();
    }
};

KORVASTEL_TYPE(BattleAppEventHandler, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
