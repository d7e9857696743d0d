#pragma once
#include "framework/content/database/db_item.h"

namespace Korvastel::KX::Stats {

// A kind of number that describes a fighter, an item, a weapon or a shot: health, move speed, attack damage.
class StatInfo : public DB::DBItem {
public:
    bool isHidden = false;  // for screens only
    bool isPercent = false; // a fraction, shown as a percentage
    bool round = false;     // shown as a whole number
};

// Stats that screens show together.
class StatGroupInfo : public DB::DBItem {
public:
    std::vector<StatInfo*> stats;
};

// How a modifier acts on its stat; see StatCalculation.
enum class StatModifierOrder : int32_t { Plane, PercentageDelta, PercentageMultiplier, Limit };

} // namespace Korvastel::KX::Stats
