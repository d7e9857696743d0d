#include "engine/scene/scene_object.h"
#include "framework/core/routines/component_routine_utils.h"
#include "framework/ui/binding_forms/forms/gui_form.h"

namespace Korvastel::KX::Battle {

// Closes its form after some seconds of the battle.
class GUIFormAutoDestroy : public Component {
public:
    float time = 0;
    void OnSwitchOn() override { Utils::ComponentRoutineUtils::WaitTime(*this, time, {this, &GUIFormAutoDestroy::Close}); }
private:
    void Close() {
        if (auto* form = sceneObject().Get<Forms::GUIForm>()) form->Close();
    }
};

KORVASTEL_TYPE(GUIFormAutoDestroy, "Korvastel.KX") { type.Field("time", &GUIFormAutoDestroy::time); }

} // namespace Korvastel::KX::Battle
