#include "engine/graphics/sprite_renderer.h"
#include "engine/ui/graphic.h"
#include "framework/content/delegates/property_delegate.h"
#include "framework/core/maths/color_utils.h"
#include "framework/ui/binding_forms/effects/effect.h"

namespace Korvastel::Effects {

class GUIEffectColorBase : public GUIEffect {
public:
    Color from = Color::White(), to = Color::White();
protected:
    void SetNormalizedTime(float value) override { SetColor(LerpUnclamped(from, to, value)); }
    virtual void SetColor(const Color& color) = 0;
};
KORVASTEL_TYPE(GUIEffectColorBase, "Korvastel.Effects") {
    type.Field("from", &GUIEffectColorBase::from);
    type.Field("to", &GUIEffectColorBase::to);
}

class GUIEffectUIColor : public GUIEffectColorBase {
public:
    bool changeAlpha = false;
protected:
    bool Initialize() override {
        _graphic = sceneObject().Get<Graphic>();
        return static_cast<bool>(_graphic);
    }
    void SetColor(const Color& color) override {
        if (_graphic) _graphic->setColor(changeAlpha ? color : Utils::ColorUtils::SetAlpha(color, _graphic->color().a));
    }
private:
    Ref<Graphic> _graphic;
};
KORVASTEL_TYPE(GUIEffectUIColor, "Korvastel.Effects") { type.Field("changeAlpha", &GUIEffectUIColor::changeAlpha); }

class GUIEffectSpriteColor : public GUIEffectColorBase {
protected:
    bool Initialize() override {
        _sprite = sceneObject().Get<SpriteRenderer>();
        return static_cast<bool>(_sprite);
    }
    void SetColor(const Color& color) override {
        if (_sprite) _sprite->color = color;
    }
private:
    Ref<SpriteRenderer> _sprite;
};
KORVASTEL_TYPE(GUIEffectSpriteColor, "Korvastel.Effects") {}

namespace Binding {

class GUIEffectColorProperty : public GUIEffectColorBase {
public:
    Delegates::PropertyDelegate colorProperty;
protected:
    bool Initialize() override { return Delegates::PropertyDelegateUtils::SafeInitialize<Color>(colorProperty, true); }
    void SetColor(const Color& color) override { colorProperty.SetValue(color); }
};
KORVASTEL_TYPE(GUIEffectColorProperty, "Korvastel.Effects") {
    type.Field("colorProperty", &GUIEffectColorProperty::colorProperty).NotNull();
}

} // namespace Binding
} // namespace Korvastel::Effects
