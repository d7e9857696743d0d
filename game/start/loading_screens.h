#pragma once
#include "framework/core/components/changeable.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "framework/ui/binding_forms/forms/form_info.h"

namespace Korvastel::KX::Start {

class IProgressProvider : public virtual IChangeable {
public:
    virtual float progress() const = 0; // 0 to 1
};

// What a loading form shows of its progress.
class ItemModelIProgressProvider : public Forms::Binding::ItemModelIChangeable {
public:
    IProgressProvider* progressProvider() const { return GetItem<IProgressProvider>(); }
    float progress() const { return progressProvider() ? progressProvider()->progress() : 0; }
    std::string progressFormatted() const; // "99%" until all is done
};

// The form that covers the start and each new login.
class AppStartLoadingScreen : public Object {
public:
    Forms::IGUIFormInfo* formInfo = nullptr;
    bool showed() const { return _showed; } // it is open
    // Calls back when the form is open, or at once when it can't be.
    void ShowLoadingScreen(const std::shared_ptr<IProgressProvider>& progressProvider, const Callback<>& callback);
    void HideLoadingScreen(const Callback<>& callback);
private:
    bool _showing = false, _showed = false;
};

} // namespace Korvastel::KX::Start
