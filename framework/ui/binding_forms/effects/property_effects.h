#pragma once
#include "framework/content/delegates/property_delegate.h"
#include "framework/ui/binding_forms/effects/color_effects.h"

// Effects that write a property of anything.
namespace Korvastel::Effects::Binding {

using Delegates::PropertyDelegate;

class GUIEffectBoolProperty : public GUIEffect {
public:
    PropertyDelegate propertyDelegate;
    bool inverse = false;
    float enabledFrom = 0.5f;
protected:
    bool Initialize() override;
    void SetNormalizedTime(float value) override;
};

class GUIEffectLerpProperty : public GUIEffect {
public:
    PropertyDelegate propertyDelegate;
    float from = 0, to = 1;
protected:
    bool Initialize() override;
    void SetNormalizedTime(float value) override;
};

class GUIEffectVector2Property : public GUIEffect {
public:
    PropertyDelegate propertyDelegate;
    Vector2 from, to{1, 1};
    AnimationCurve xCurve, yCurve;
protected:
    bool Initialize() override;
    void SetNormalizedTime(float value) override;
};

class GUIEffectVector3Property : public GUIEffect {
public:
    PropertyDelegate propertyDelegate;
    Vector3 from, to{1, 1, 1};
    AnimationCurve xCurve, yCurve, zCurve;
protected:
    bool Initialize() override;
    void SetNormalizedTime(float value) override;
};

class GUIEffectColorProperty : public GUIEffectColorBase {
public:
    PropertyDelegate colorProperty;
protected:
    bool Initialize() override;
    void SetColor(const Color& color) override;
};

} // namespace Korvastel::Effects::Binding
