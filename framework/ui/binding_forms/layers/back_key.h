#pragma once
#include "framework/ui/binding_forms/forms/gui_layer.h"

namespace Korvastel::Extended {

// What the back key does on a form.
class IBackButtonHandler : public virtual Interface {
public:
    virtual void Back() = 0;
};
// Beside a form: closes it in place of its layer.
class ICloseForm : public virtual Interface {
public:
    virtual void Close() = 0;
};

// Stands above the layers. The back key goes to the topmost form of the topmost layer that shows one, and ends there.
class GUIBackComponent : public Component {
public:
    bool HandleBack(); // whether a form took the key
    void OnSwitchOn() override;
    void OnFrame() override;
private:
    std::vector<Ref<Forms::IGUILayer>> _layers; // the lowest first
};

// Closes the form that it belongs to, for the back key and for buttons.
class GUICloseRootFormButton : public Component, public virtual IBackButtonHandler {
public:
    void Close();
    void Back() override { Close(); }
    static bool CloseForm(Forms::GUIForm& form); // false for a form that nothing can close
};

} // namespace Korvastel::Extended
