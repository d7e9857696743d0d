#pragma once
#include "framework/ui/binding_forms/effects/effect.h"

namespace Korvastel {
class Graphic;
class SpriteRenderer;
}

namespace Korvastel::Effects {

class GUIEffectColorBase : public GUIEffect {
public:
    Color from = Color::White(), to = Color::White();
protected:
    void SetNormalizedTime(float value) override { SetColor(LerpUnclamped(from, to, value)); }
    virtual void SetColor(const Color& color) = 0;
};

// Of the graphic on its object.
class GUIEffectUIColor : public GUIEffectColorBase {
public:
    bool changeAlpha = false;
protected:
    bool Initialize() override;
    void SetColor(const Color& color) override;
private:
    Ref<Graphic> _graphic;
};

class GUIEffectSpriteColor : public GUIEffectColorBase {
protected:
    bool Initialize() override;
    void SetColor(const Color& color) override;
private:
    Ref<SpriteRenderer> _sprite;
};

} // namespace Korvastel::Effects
