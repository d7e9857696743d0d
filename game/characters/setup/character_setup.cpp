#include "game/characters/setup/character_setup.h"
#include "game/characters/setup/weapon.h"

namespace Korvastel::KX::Characters {

Weapons::IInventoryWeapon* CompleteCharacter::weapon() const {
    for (auto& item : _items)
        if (auto* weapon = Cast<Weapons::IInventoryWeapon>(item.get())) return weapon;
    return nullptr;
}
Weapons::CharacterWeaponInfo* CompleteCharacter::weaponInfo() const {
    auto* item = weapon() ? weapon()->itemInfo() : nullptr;
    return item ? FromValue<Weapons::CharacterWeaponInfo*>(Value(item->object().Share())) : nullptr; // another kind of item is an error
}

KORVASTEL_TYPE(CompleteCharacter, "Korvastel.KX") {
    type.Property("characterInfo", &CompleteCharacter::characterInfo);
    type.Property("weaponInfo", &CompleteCharacter::weaponInfo);
    type.Property("statContainer", &CompleteCharacter::statContainer);
}

} // namespace Korvastel::KX::Characters
