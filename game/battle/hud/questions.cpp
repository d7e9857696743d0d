#include "game/battle/hud/battle_gui.h"
#include "game/run/bonuses/select_bonus.h"
#include "game/run/choice/select_perk.h"
#include "game/run/revive/revive_request.h"

namespace Korvastel::KX::Battle {

static Forms::GUIFormArgs Argument(const char* key, const ObjectPtr& value) {
    auto arguments = Forms::GUIFormArgArray::Create();
    arguments->Add(key, value);
    return arguments;
}

void BattleGUI::ShowPerkChoice(const std::shared_ptr<Perks::PerkSelectorTransfer>& transfer) { Open(perkChoiceFormReference, Argument("transfer", transfer)); }
void BattleGUI::AskForRevive(const std::shared_ptr<ReviveRequest>& request) { Open(reviveFormReference, Argument("request", request)); }
void BattleGUI::ShowSessionBonusChoice(const std::shared_ptr<SessionBonusSelectorTransfer>& transfer) { Open(sessionBonusChoiceFormReference, Argument("transfer", transfer)); }

} // namespace Korvastel::KX::Battle
