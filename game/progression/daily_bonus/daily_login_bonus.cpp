#include "game/progression/daily_bonus/daily_login_bonus.h"
#include "framework/content/components/app_component_registry.h"
#include "framework/content/database/db_list.h"
#include "game/app/gui/gui_map.h"

namespace Korvastel::KX::DailyBonus {

void DailyLoginBonusMenuStart::Start(const Callback<>& callback) {
    auto* bonus = AppComponents::AppComponentRegistry::Get<DailyLoginBonusRewardController>();
    if (!bonus || !bonus->hasMoreDays() || bonus->timeLeft() > 0) return callback();
    auto& map = DB::DBList::GetItem<GUI::GUIMap>();
    Make<Menu::ShowGUIFormMenuStart>(map.dailyLoginBonusFormInfo)->Start(callback);
}

} // namespace Korvastel::KX::DailyBonus
