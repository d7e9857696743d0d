#include "game/collection/items/character_stat_source.h"
#include "framework/content/components/base_app_component.h"
#include "game/characters/stats/stat_utils.h"
#include "game/collection/items/inventory_balance.h"

namespace Korvastel::KX::Stats {

void InventoryCharacterStatSource::Apply(IAdvancedStatContainer& statContainer) {
    auto* balance = _characterInfo ? AppComponentRegistry::Get<Inventory::InventoryBalanceContainer>() : nullptr;
    auto* character = balance ? balance->GetCharacter(_characterInfo->name()) : nullptr;
    if (!character) return;
    for (auto& stat : character->GetStats(_level))
        StatUtils::AddModifier(statContainer, stat->statInfo, stat->currentValue, stat->modifierOrder);
}

} // namespace Korvastel::KX::Stats
