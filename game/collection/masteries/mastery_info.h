#pragma once
#include "framework/content/database/db_item.h"

namespace Korvastel::KX::Masteries {

// Something that the player learns for good, a little better with each level.
class MasteryInfo : public DB::DBItem {
public:
    std::string actionType; // the class that knows what it does
};

} // namespace Korvastel::KX::Masteries
