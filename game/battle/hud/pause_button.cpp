#include "game/battle/hud/battle_gui.h"

namespace Korvastel::KX::Battle {

class PauseBattleButton : public Component {
public:
    void Pause() { BattleSessionUtils::ShowPauseScreen(); }
};

KORVASTEL_TYPE(PauseBattleButton, "Korvastel.KX") { type.Method("Pause", &PauseBattleButton::Pause); }

} // namespace Korvastel::KX::Battle
