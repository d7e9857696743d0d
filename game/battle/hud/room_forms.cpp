#include "game/battle/arena/arena_progress.h"
#include "game/battle/arena/arena_task.h"
#include "game/battle/hud/battle_gui.h"
#include "game/battle/rooms/battle_room.h"

namespace Korvastel::KX::Battle {

static Forms::GUIFormArgs Argument(const char* key, const Value& value) {
    auto arguments = Forms::GUIFormArgArray::Create();
    arguments->Add(key, value);
    return arguments;
}

void BattleGUI::ShowRoomResult(const std::shared_ptr<BattleRoomResult>& result) {
    Open(roomResultFormReference, Argument("result", ToValue(result)));
}

Forms::GUIForm* BattleGUI::ShowArenaWaveForm(const std::shared_ptr<Arena::IBattleArena>& arena) {
    return CreateSimpleForm(arenaWaveFormReference, customFormRoot, Argument("arena", ToValue(arena)));
}
Forms::GUIForm* BattleGUI::ShowArenaProgressForm(const std::shared_ptr<Arena::ArenaProgress>& arenaProgress) {
    return CreateSimpleForm(arenaProgressFormReference, customFormRoot, Argument("item", ToValue(arenaProgress)));
}
Forms::GUIForm* BattleGUI::ShowScreenEffect(Forms::IGUIFormInfo& form, const Forms::GUIFormArgs& arguments) {
    return CreateSimpleForm(&form, screenEffectRoot, arguments);
}

} // namespace Korvastel::KX::Battle
