#include "engine/animation/animation_curve.h"
#include "framework/content/factory/json_table.h"

// Curves as fields of anything that has a table.
namespace Korvastel {

KORVASTEL_JSON(CurveKey) {
    json.Key("time", &CurveKey::time);
    json.Key("value", &CurveKey::value);
    json.Key("inTangent", &CurveKey::inTangent);
    json.Key("outTangent", &CurveKey::outTangent);
    json.Key("inWeight", &CurveKey::inWeight);
    json.Key("outWeight", &CurveKey::outWeight);
    json.Key("weightedMode", &CurveKey::weightedMode);
}
KORVASTEL_JSON(AnimationCurve) {
    json.Key("keys", &AnimationCurve::keys);
    json.Key("preWrapMode", &AnimationCurve::preWrapMode);
    json.Key("postWrapMode", &AnimationCurve::postWrapMode);
}

} // namespace Korvastel
