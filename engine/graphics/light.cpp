#include "engine/graphics/light.h"
#include "engine/graphics/drawing.h"

namespace Korvastel {

void Light::OnSwitchOn() { Drawing::lights.Add(*this); }
void Light::OnSwitchOff() { Drawing::lights.Remove(*this); }

KORVASTEL_ENUM(Light::Kind, {"Directional", Light::Kind::Directional}, {"Point", Light::Kind::Point}, {"Ambient", Light::Kind::Ambient});
KORVASTEL_TYPE(Light, "Korvastel.Engine") {
    type.Field("kind", &Light::kind);
    type.Field("color", &Light::color);
    type.Field("intensity", &Light::intensity);
    type.Field("range", &Light::range);
    type.Property("color", &Light::color);
    type.Property("intensity", &Light::intensity);
}

} // namespace Korvastel
