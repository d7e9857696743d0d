#include "game/battle/hud/battle_gui.h"
#include "game/battle/session/battle_room.h"
#include "game/run/arena/arena_progress.h"
#include "game/run/arena/arena_task.h"
#include "game/run/bonuses/select_bonus.h"
#include "game/run/choice/select_perk.h"
#include "game/run/revive/revive_request.h"

// The operations of BattleGUI that show parts of a run. Its own folder can't know these, since runs are built on it.
namespace Korvastel::KX::Battle {

static Forms::GUIFormArgs Argument(const char* key, const Value& value) {
    auto arguments = Forms::GUIFormArgArray::Create();
    arguments->Add(key, value);
    return arguments;
}

void BattleGUI::ShowRoomResult(const std::shared_ptr<BattleRoomResult>& result) {
    Open(roomResultFormReference, Argument("result", ToValue(result)));
}

void BattleGUI::ShowPerkChoice(const std::shared_ptr<Perks::PerkSelectorTransfer>& transfer) {
    Open(perkChoiceFormReference, Argument("transfer", ToValue(transfer)), [transfer] {
        if (!transfer->perks.empty()) transfer->Apply(transfer->perks[0]);
    });
}
void BattleGUI::AskForRevive(const std::shared_ptr<ReviveRequest>& request) {
    Open(reviveFormReference, Argument("request", ToValue(request)), {request.get(), &ReviveRequest::Discard});
}
void BattleGUI::ShowSessionBonusChoice(const std::shared_ptr<SessionBonusSelectorTransfer>& transfer) {
    Open(sessionBonusChoiceFormReference, Argument("transfer", ToValue(transfer)),
         {transfer.get(), &SessionBonusSelectorTransfer::Discard});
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
