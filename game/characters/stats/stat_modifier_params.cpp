#include "game/characters/stats/stat_modifier_params.h"

namespace Korvastel::KX::Stats {

KORVASTEL_TYPE(SerializedStatModifierParams, "Korvastel.KX") {
    type.Field("statReference", &SerializedStatModifierParams::statReference);
    type.Field("order", &SerializedStatModifierParams::order);
    type.Field("value", &SerializedStatModifierParams::value);
}

} // namespace Korvastel::KX::Stats
