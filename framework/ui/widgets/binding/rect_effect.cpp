#include "framework/content/delegates/property_delegate.h"
#include "framework/ui/binding_forms/effects/effect.h"

namespace Korvastel::Extended::Effects {

// Moves and stretches a rectangle that is a property of something, such as the part of a texture that an image shows.
class GUIEffectRectProperty : public Korvastel::Effects::GUIEffect {
public:
    Delegates::PropertyDelegate propertyDelegate;
    Rect from, to;
protected:
    bool Initialize() override {
        return !propertyDelegate.propertyName.empty() && Delegates::PropertyDelegateUtils::SafeInitialize<Rect>(propertyDelegate, true);
    }
    void SetNormalizedTime(float value) override {
        propertyDelegate.SetValue(Rect(LerpUnclamped(from.position(), to.position(), value), LerpUnclamped(from.size(), to.size(), value)));
    }
};
KORVASTEL_TYPE(GUIEffectRectProperty, "Korvastel.Extended") {
    type.Field("_propertyDelegate", &GUIEffectRectProperty::propertyDelegate);
    type.Field("_from", &GUIEffectRectProperty::from);
    type.Field("_to", &GUIEffectRectProperty::to);
}

} // namespace Korvastel::Extended::Effects
