#pragma once
#include "framework/content/database/db_item.h"

namespace Korvastel::KX::Battle {

// A kind of attack: a shot, a touch, a trap.
class AttackTypeInfo : public DB::DBItem {
public:
    float defaultCooldown = 0; // seconds in which a target ignores further hits of the same source
    bool unrestricted = false; // passes the time in which the player can't be hurt again, and doesn't start it
};

// An element of damage.
class DamageTypeInfo : public DB::DBItem {};

} // namespace Korvastel::KX::Battle
