#include "game/start/loading_screens.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/app/logging/debug_utils.h"

namespace Korvastel::KX::Start {

void AppStartLoadingScreen::ShowLoadingScreen(const std::shared_ptr<IProgressProvider>& progressProvider, const Callback<>& callback) {
    if (_showing) return callback();
    if (!formInfo) {
        DebugUtils::LogFormat(DebugLevel::Warning, "No loading form");
        return callback();
    }
    _showing = true;
    Forms::GUIFormManagerUtils::SimpleOpenParams params;
    params.formInfo = formInfo;
    params.argArray = Forms::GUIFormArgArray::Create();
    params.argArray->Add("progress", Korvastel::Share(progressProvider->object()));
    params.callback = [self = Ref(this), callback](Forms::GUIForm* form) {
        if (self) self->_showed = self->_showing = form;
        callback();
    };
    Forms::GUIFormManagerUtils::SimpleOpen(params);
}

void AppStartLoadingScreen::HideLoadingScreen(const Callback<>& callback) {
    if (!_showing) return callback();
    _showing = _showed = false;
    Forms::GUIFormManagerUtils::SimpleCloseParams params;
    params.formInfo = formInfo;
    params.callback = callback;
    Forms::GUIFormManagerUtils::SimpleClose(params);
}

// What a loading form shows of its progress.
class ItemModelIProgressProvider : public Forms::Binding::ItemModelIChangeable {};
KORVASTEL_TYPE(ItemModelIProgressProvider, "Korvastel.KX") {
    type.OfItem<IProgressProvider>("progressProvider");
    type.OfItem("progress", &IProgressProvider::progress);
    type.OfItem("progressFormatted", // "99%" until all is done
                [](IProgressProvider& provider) { return Format("{0}%", static_cast<int32_t>(std::floor(provider.progress() * 100))); });
}

} // namespace Korvastel::KX::Start
