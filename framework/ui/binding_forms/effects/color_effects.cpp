#include "framework/ui/binding_forms/effects/color_effects.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/ui/graphic.h"
#include "framework/core/maths/color_utils.h"

namespace Korvastel::Effects {

bool GUIEffectUIColor::Initialize() {
    _graphic = sceneObject().Get<Graphic>();
    return static_cast<bool>(_graphic);
}
void GUIEffectUIColor::SetColor(const Color& color) {
    if (_graphic) _graphic->setColor(changeAlpha ? color : Utils::ColorUtils::SetAlpha(color, _graphic->color().a));
}

bool GUIEffectSpriteColor::Initialize() {
    _sprite = sceneObject().Get<SpriteRenderer>();
    return static_cast<bool>(_sprite);
}
void GUIEffectSpriteColor::SetColor(const Color& color) {
    if (_sprite) _sprite->color = color;
}

KORVASTEL_TYPE(GUIEffectColorBase, "Korvastel.Effects") {
    type.Field("from", &GUIEffectColorBase::from);
    type.Field("to", &GUIEffectColorBase::to);
}
KORVASTEL_TYPE(GUIEffectUIColor, "Korvastel.Effects") { type.Field("changeAlpha", &GUIEffectUIColor::changeAlpha); }
KORVASTEL_TYPE(GUIEffectSpriteColor, "Korvastel.Effects") {}

} // namespace Korvastel::Effects
