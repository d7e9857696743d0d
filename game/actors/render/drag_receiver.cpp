#include "engine/ui/pointer_events.h"
#include "framework/ui/binding_forms/binding/data_source.h"

namespace Korvastel::KX {

// How far something was turned by dragging over this object.
class UIDragReceiver : public Binding::DataSource, public virtual IDragHandler {
public:
    Vector2 speed{1, 1}; // degrees for a pixel
    Vector2 rotation() const { return _rotation; }
    void ResetRotation() {
        _rotation = {};
        OnDataChanged();
    }
    void OnSwitchOn() override {
        ResetRotation();
        DataSource::OnSwitchOn();
    }
    void OnDrag(const PointerEvent& event) override {
        Vector2 delta = Scale(event.delta, speed);
        if (delta.sqrMagnitude() < 1e-10f) return;
        _rotation += delta;
        OnDataChanged();
    }
private:
    Vector2 _rotation;
};

KORVASTEL_TYPE(UIDragReceiver, "Korvastel.KX") {
    type.Field("_speed", &UIDragReceiver::speed);
    type.Property("rotation", &UIDragReceiver::rotation);
    type.Method("ResetRotation", &UIDragReceiver::ResetRotation);
}

} // namespace Korvastel::KX
