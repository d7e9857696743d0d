#include "game/basics/tools/behaviour_duration.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Battle {

KORVASTEL_JSON(BehaviourDuration) {
    json.Key("minLength", &BehaviourDuration::minLength);
    json.Key("maxLength", &BehaviourDuration::maxLength);
}

} // namespace Korvastel::KX::Battle
