#include "framework/ui/binding_forms/forms/gui_view.h"
#include "engine/scene/scene_object.h"

namespace Korvastel::Forms {

const std::string& GUIView::name() const { return sceneObject().name; }

void GUIView::LogTwice(const char* what) const { Log::Error("{2} in {1}/{0}", Types::Of(*this)->simpleName, sceneObject().path(), what); }

void GUIView::Show() {
    if (_showed) return LogTwice("already showed");
    _showed = true;
    _hided = false;
    OnShow();
}
void GUIView::Hide() {
    if (_hided) return LogTwice("already hided");
    _showed = false;
    _hided = true;
    OnHide();
}

KORVASTEL_TYPE(IGUIView, "Korvastel.Forms") {}
KORVASTEL_TYPE(IGUIForm, "Korvastel.Forms") {}
KORVASTEL_TYPE(GUIView, "Korvastel.Forms") {
    type.Field("priority", &GUIView::order);
    type.Property("showed", &GUIView::showed);
    type.Property("hided", &GUIView::hided);
    type.Method("Refresh", &GUIView::Refresh);
}

} // namespace Korvastel::Forms
