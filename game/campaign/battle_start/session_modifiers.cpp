#include "game/campaign/battle_start/session_modifiers.h"
#include "framework/content/components/app_component_registry.h"
#include "game/app/menu/menu_start.h"
#include "game/basics/tools/dispatch.h"
#include "game/campaign/battle_start/default_battle_exit.h"

namespace Korvastel::KX::Battle {

void AppBattleParamsModifier::Apply(BattleStartParams& battleStartParams) {
    GuardEach(AppComponents::AppComponentRegistry::GetAll<IBattleStartParamsModifier>(), "Apply",
              [&](IBattleStartParamsModifier& modifier) { modifier.Apply(battleStartParams); });
}

void BattleDefaultExitComponentApplier::Apply(BattleStartParams& battleStartParams) {
    auto exit = Make<DefaultBattleExit>();
    exit->loadingScreenInfo = battleStartParams.loadingScreenInfo;
    battleStartParams.AddComponent(exit, 0);
    battleStartParams.AddComponent(Menu::MenuStartProvider::CreateDefaultStart(), 0);
}

} // namespace Korvastel::KX::Battle
