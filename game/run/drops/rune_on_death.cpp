#include "game/run/drops/rune_on_death.h"
#include "game/battle/session/battle_room.h"
#include "game/battle/spawn/battle_spawn.h"
#include "game/battle/spawn/rune.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Battle {

void SpawnRuneOnDeathComponent::Death() {
    if (!runeInfo || !Stats::StatUtils::RollLuckChance(minChance, maxChance, luckStatValue ? luckStatValue->value() : 0)) return;
    auto* room = AppComponentRegistry::Get<BattleRoom>();
    BattleSpawn::SpawnRune({runeInfo, actor()->transform().position().xy()}, room ? &room->sceneObject() : nullptr);
}

} // namespace Korvastel::KX::Battle
