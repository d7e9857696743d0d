#pragma once
#include "game/collection/items/weapon_balance.h"

namespace Korvastel::KX::Weapons {

// What the weapon balance says of weapons, for their owner and for menus.
class WeaponStatsProvider : public Object, public virtual Inventory::IInventoryItemStatsProvider {
public:
    ItemStats GetStats(Inventory::IInventoryItem& item) override;
    ItemStats GetMenuVisualStats(Inventory::IInventoryItem& item) override; // damage, speed, damage a second, all of the bare weapon
    Inventory::ItemFeats GetFeats(Inventory::IInventoryItem& item) override; // the rarest first

    static std::shared_ptr<Inventory::InventoryItemFeat> CreateFeatFromModifier(const WeaponModifier& modifier);
};

} // namespace Korvastel::KX::Weapons
