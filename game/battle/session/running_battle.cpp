#include "game/battle/session/running_battle.h"
#include "engine/types/types.h"
#include "framework/content/components/app_component_registry.h"

namespace Korvastel::KX::Battle {

bool isBattleRunning() {
    auto* session = Types::Find("BattleSession");
    return session && AppComponents::AppComponentRegistry::Get(*session->cpp);
}

} // namespace Korvastel::KX::Battle
