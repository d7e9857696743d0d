#pragma once
#include "framework/content/database/db_item.h"

namespace Korvastel::KX::Weapons {

// A type of weapon: bonuses are given to all weapons of one.
class CharacterWeaponTypeInfo : public DB::DBItem {};

} // namespace Korvastel::KX::Weapons
