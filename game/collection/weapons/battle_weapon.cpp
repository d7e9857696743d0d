#include "game/collection/weapons/battle_weapon.h"

namespace Korvastel::KX::Weapons {

std::shared_ptr<BattleWeapon> BattleWeapon::Create(const CharacterWeaponInfo& weaponInfo) {
    auto weapon = Make<BattleWeapon>();
    weapon->projectileInfo = weaponInfo.projectileInfo;
    weapon->damageTypeInfo = weaponInfo.damageTypeInfo;
    weapon->attackTypeInfo = weaponInfo.attackTypeInfo;
    return weapon;
}

void BattleWeapon::Add(Interface* mechanic) {
    if (auto* attack = Cast<Battle::IAttackLaunchModifier>(mechanic)) attackLaunchModifiers.push_back(Korvastel::Share(*attack));
    else if (auto* projectile = Cast<Battle::IProjectileLaunchModifier>(mechanic))
        projectileLaunchModifiers.push_back(Korvastel::Share(*projectile));
    else if (auto* weapon = Cast<IBattleWeaponModifier>(mechanic)) weapon->Modify(*this);
}

} // namespace Korvastel::KX::Weapons
