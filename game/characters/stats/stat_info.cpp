#include "game/characters/stats/stat_info.h"
#include "engine/types/types.h"

namespace Korvastel::KX::Stats {

KORVASTEL_TYPE(StatInfo, "Korvastel.KX") {
    type.Field("isHidden", &StatInfo::isHidden);
    type.Field("isPercent", &StatInfo::isPercent);
    type.Field("round", &StatInfo::round);
}
KORVASTEL_TYPE(StatGroupInfo, "Korvastel.KX") { type.Field("stats", &StatGroupInfo::stats); }

KORVASTEL_ENUM(StatModifierOrder, {"Plane", StatModifierOrder::Plane}, {"PercentageDelta", StatModifierOrder::PercentageDelta},
               {"PercentageMultiplier", StatModifierOrder::PercentageMultiplier}, {"Limit", StatModifierOrder::Limit});

} // namespace Korvastel::KX::Stats
