#include "game/collection/inventory/battle_feats.h"
#include "framework/content/components/base_app_component.h"
#include "game/collection/items/item_stats.h"
#include "game/spawn/steps/player_modifiers.h"

namespace Korvastel::KX::Inventory {

void BattleInventoryFeatApplier::Apply(Battle::BattleStartParams& battleStartParams) {
    auto initializer = Make<Battle::BattlePlayerModifierInitializer>();
    battleStartParams.AddComponent(initializer, 0);
    auto* provider = AppComponentRegistry::Get<AppInventoryItemStatsProvider>();
    if (!provider || !battleStartParams.playerParams.characterSetup) return;
    for (auto& item : std::vector(battleStartParams.playerParams.characterSetup->items()))
        for (auto& feat : provider->GetFeats(*item))
            for (auto* mechanic : feat->mechanics) {
                if (auto* actorModifier = Cast<Battle::IActorModifier>(mechanic))
                    initializer->Add(Korvastel::Share(*actorModifier));
                else if (auto* startModifier = Cast<Battle::IBattleStartParamsModifier>(mechanic))
                    startModifier->Apply(battleStartParams);
            }
}

} // namespace Korvastel::KX::Inventory
