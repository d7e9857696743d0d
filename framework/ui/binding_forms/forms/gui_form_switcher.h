#pragma once
#include "framework/core/state/bool_request.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"

namespace Korvastel::Extended::UI {

// Keeps a form open as long as at least one party needs it: a loading screen, for example. Each Show takes one Hide.
class GUIFormSwitcher {
public:
    explicit GUIFormSwitcher(Forms::IGUIFormInfo& formInfo) : _formInfo(formInfo) {}
    void Show() {
        if (_request.Inc()) ShowInternal();
    }
    void Hide() {
        if (_request.Dec()) HideInternal();
    }
    // Whoever needs it.
    void ShowInternal() { Forms::GUIFormManagerUtils::SimpleOpen(_formInfo); }
    void HideInternal() { Forms::GUIFormManagerUtils::SimpleClose(_formInfo); }
private:
    Forms::IGUIFormInfo& _formInfo;
    BoolRequest _request;
};

} // namespace Korvastel::Extended::UI
