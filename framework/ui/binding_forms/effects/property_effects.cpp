#include "framework/ui/binding_forms/effects/property_effects.h"

namespace Korvastel::Effects::Binding {

using Delegates::PropertyDelegateUtils::SafeInitialize;

bool GUIEffectBoolProperty::Initialize() { return SafeInitialize<bool>(propertyDelegate, true); }
void GUIEffectBoolProperty::SetNormalizedTime(float value) {
    bool wanted = (value >= enabledFrom) != inverse;
    if (propertyDelegate.GetValue<bool>() != wanted) propertyDelegate.SetValue(wanted);
}

bool GUIEffectLerpProperty::Initialize() { return SafeInitialize<float>(propertyDelegate, true); }
void GUIEffectLerpProperty::SetNormalizedTime(float value) { propertyDelegate.SetValue(LerpUnclamped(from, to, value)); }

bool GUIEffectVector2Property::Initialize() { return SafeInitialize<Vector2>(propertyDelegate, true); }
void GUIEffectVector2Property::SetNormalizedTime(float value) {
    propertyDelegate.SetValue(Vector2(LerpUnclamped(from.x, to.x, xCurve.Evaluate(value)), LerpUnclamped(from.y, to.y, yCurve.Evaluate(value))));
}

bool GUIEffectVector3Property::Initialize() { return SafeInitialize<Vector3>(propertyDelegate, true); }
void GUIEffectVector3Property::SetNormalizedTime(float value) {
    propertyDelegate.SetValue(Vector3(LerpUnclamped(from.x, to.x, xCurve.Evaluate(value)), LerpUnclamped(from.y, to.y, yCurve.Evaluate(value)),
                                      LerpUnclamped(from.z, to.z, zCurve.Evaluate(value))));
}

bool GUIEffectColorProperty::Initialize() { return SafeInitialize<Color>(colorProperty, true); }
void GUIEffectColorProperty::SetColor(const Color& color) { colorProperty.SetValue(color); }

KORVASTEL_TYPE(GUIEffectBoolProperty, "Korvastel.Effects") {
    type.Field("propertyDelegate", &GUIEffectBoolProperty::propertyDelegate).NotNull();
    type.Field("inverse", &GUIEffectBoolProperty::inverse);
    type.Field("enabledFrom", &GUIEffectBoolProperty::enabledFrom);
}
KORVASTEL_TYPE(GUIEffectLerpProperty, "Korvastel.Effects") {
    type.Field("propertyDelegate", &GUIEffectLerpProperty::propertyDelegate).NotNull();
    type.Field("from", &GUIEffectLerpProperty::from);
    type.Field("to", &GUIEffectLerpProperty::to);
}
KORVASTEL_TYPE(GUIEffectVector2Property, "Korvastel.Effects") {
    type.Field("propertyDelegate", &GUIEffectVector2Property::propertyDelegate).NotNull();
    type.Field("from", &GUIEffectVector2Property::from);
    type.Field("to", &GUIEffectVector2Property::to);
    type.Field("xCurve", &GUIEffectVector2Property::xCurve);
    type.Field("yCurve", &GUIEffectVector2Property::yCurve);
}
KORVASTEL_TYPE(GUIEffectVector3Property, "Korvastel.Effects") {
    type.Field("propertyDelegate", &GUIEffectVector3Property::propertyDelegate).NotNull();
    type.Field("from", &GUIEffectVector3Property::from);
    type.Field("to", &GUIEffectVector3Property::to);
    type.Field("xCurve", &GUIEffectVector3Property::xCurve);
    type.Field("yCurve", &GUIEffectVector3Property::yCurve);
    type.Field("zCurve", &GUIEffectVector3Property::zCurve);
}
KORVASTEL_TYPE(GUIEffectColorProperty, "Korvastel.Effects") { type.Field("colorProperty", &GUIEffectColorProperty::colorProperty).NotNull(); }

} // namespace Korvastel::Effects::Binding
