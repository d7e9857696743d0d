#include "game/battle/session/loading_screen.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"

namespace Korvastel::KX::Battle::LoadingScreen {

void Open(Forms::IGUIFormInfo* formInfo, const Callback<>& callback) {
    if (!formInfo) return callback();
    Forms::GUIFormManagerUtils::SimpleOpenParams params;
    params.formInfo = formInfo;
    params.callback = Callback<Forms::GUIForm*>::Ignoring(callback);
    Forms::GUIFormManagerUtils::SimpleOpen(params);
}
void Close(Forms::IGUIFormInfo* formInfo, const Callback<>& callback) {
    if (!formInfo) return callback();
    Forms::GUIFormManagerUtils::SimpleCloseParams params;
    params.formInfo = formInfo;
    params.callback = callback;
    Forms::GUIFormManagerUtils::SimpleClose(params);
}

} // namespace Korvastel::KX::Battle::LoadingScreen
