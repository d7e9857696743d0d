#pragma once
#include "engine/math/color.h"
#include "framework/content/database/db_item.h"

namespace Korvastel::KX::Crates {

// How a crate looks: "Closed", "Open" and "Color" beside it.
class CrateVisualInfo : public DB::DBItem {};

// What a crate is. All who sell or give one share it.
class CrateReceipt : public Object {
public:
    CrateVisualInfo* visualInfo = nullptr;
    std::string title, description; // keys of texts
    Color mainColor, lightColor;
    std::string rewardId; // drawn once for each crate
};

} // namespace Korvastel::KX::Crates
