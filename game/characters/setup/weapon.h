#pragma once
#include "game/basics/kinds/damage_types.h"
#include "game/basics/kinds/projectile_info.h"
#include "game/basics/kinds/weapon_type_info.h"
#include "game/characters/setup/character_part.h"

namespace Korvastel::KX::Weapons {

// Weapons that share the way in which a character moves with them.
class WeaponAnimationGroupInfo : public DB::DBItem {};

// A kind of weapon.
class CharacterWeaponInfo : public Characters::CharacterPartInfo {
public:
    CharacterWeaponTypeInfo* weaponTypeInfo = nullptr;
    WeaponAnimationGroupInfo* animationGroupInfo = nullptr;
    Battle::AttackTypeInfo* attackTypeInfo = nullptr;
    Battle::DamageTypeInfo* damageTypeInfo = nullptr;
    Battle::ProjectileInfo* projectileInfo = nullptr;
};

class IInventoryWeapon : public virtual Inventory::IInventoryItem {
public:
    virtual CharacterWeaponTypeInfo* weaponTypeInfo() const = 0;
};

// A weapon that is as its kind says. Its id in the weapon balance is the kind's name.
class CharacterWeapon : public Inventory::BaseCharacterPart, public virtual IInventoryWeapon {
public:
    CharacterWeaponInfo* weaponInfo() const { return Cast<CharacterWeaponInfo>(basePartInfo); }
    CharacterWeaponTypeInfo* weaponTypeInfo() const override { return weaponInfo() ? weaponInfo()->weaponTypeInfo : nullptr; }
};

// A weapon that the player made: a base weapon of the balance and what he chose for it.
class InventoryCustomWeapon : public Object, public virtual IInventoryWeapon {
public:
    std::string guid; // of this very thing; none for a preview
    std::string weaponId; // of the base weapon
    CharacterWeaponInfo* weaponInfo = nullptr;
    Inventory::RarityInfo* rarity = nullptr;
    std::vector<std::string> customModifiers; // ids, in the order in which they were chosen

    const std::string& id() const override { return guid; }
    std::string itemId() const override { return weaponId; }
    DB::IDBItem* itemInfo() const override { return weaponInfo; }
    Inventory::RarityInfo* rarityInfo() const override { return rarity; }
    Characters::CharacterPartSlotInfo* slotInfo() const override { return weaponInfo ? weaponInfo->slotInfo : nullptr; }
    CharacterWeaponTypeInfo* weaponTypeInfo() const override { return weaponInfo ? weaponInfo->weaponTypeInfo : nullptr; }
};

} // namespace Korvastel::KX::Weapons
