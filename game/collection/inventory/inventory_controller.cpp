#include "game/collection/inventory/inventory_controller.h"
#include "game/actors/stats/stat_utils.h"

namespace Korvastel::KX::Inventory {

std::shared_ptr<Characters::CompleteCharacter> InventoryController::currentCharacter() {
    if (_currentCharacter) return _currentCharacter;
    auto* info = DBItemReferenceUtils::Get<Characters::CharacterInfo>(characterReference);
    if (!info) return nullptr;
    _currentCharacter = Make<Characters::CompleteCharacter>(info);
    for (auto& stat : info->baseStats) Stats::StatUtils::IncreaseStatValue(_currentCharacter->statContainer(), stat.statInfo, stat.value);
    auto weapon = Make<Weapons::CharacterWeapon>();
    weapon->weaponInfo = DBItemReferenceUtils::Get<Weapons::CharacterWeaponInfo>(weaponReference);
    _currentCharacter->items().push_back(weapon);
    return _currentCharacter;
}

std::shared_ptr<Weapons::BattleWeapon> InventoryController::CreateBattleWeapon(Weapons::IInventoryWeapon& weapon) const {
    auto* info = Cast<Weapons::CharacterWeaponInfo>(weapon.itemInfo());
    if (!info) return nullptr;
    auto battleWeapon = Weapons::BattleWeapon::Create(*info);
    for (auto& reference : weaponMechanics) battleWeapon->Add(DBItemReferenceUtils::Get(reference));
    return battleWeapon;
}

KORVASTEL_TYPE(InventoryController, "Korvastel.KX") {
    type.Field("characterReference", &InventoryController::characterReference).NotNull().ItemType<Characters::CharacterInfo>();
    type.Field("weaponReference", &InventoryController::weaponReference).NotNull().ItemType<Weapons::CharacterWeaponInfo>();
    type.Field("weaponMechanics", &InventoryController::weaponMechanics).ItemType<IGameMechanic>();
}

} // namespace Korvastel::KX::Inventory
