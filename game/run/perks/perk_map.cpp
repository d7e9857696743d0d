#include "game/run/perks/perk_map.h"
#include "framework/content/components/app_component_registry.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/run/perks/perk_balance.h"

namespace Korvastel::KX::Battle::Perks {

// A perk as screens show it.
class ItemModelPerkInfo : public Korvastel::Binding::ItemModel {};

KORVASTEL_TYPE(PerkPoolInfo, "Korvastel.KX") {}
KORVASTEL_TYPE(PerkMap, "Korvastel.KX") {
    type.Field("levelUpPoolInfo", &PerkMap::levelUpPoolInfo).NotNull();
    type.Field("arenaEnemyPoolInfo", &PerkMap::arenaEnemyPoolInfo);
}
KORVASTEL_TYPE(ItemModelPerkInfo, "Korvastel.KX") {
    type.OfItem<IPerkInfo>("perkInfo");
    type.OfItem("basedOnLuck", [](IPerkInfo& info) {
        auto* balance = AppComponents::AppComponentRegistry::Get<IPerkBalance>();
        return balance && balance->IsBasedOnLuck(info);
    });
}

} // namespace Korvastel::KX::Battle::Perks
