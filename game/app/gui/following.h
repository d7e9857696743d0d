#pragma once
#include "framework/content/components/app_component_changes.h"
#include "framework/ui/binding_forms/binding/data_source.h"

namespace Korvastel::KX::GUI {

// A source of a screen that also updates its receivers whenever a service announces a change.
template<class Source, class Service> class Following : public Source {
public:
    void OnSwitchOn() override {
        Source::OnSwitchOn();
        this->WhileOn(AppComponents::AppComponentChanges::Of<Service>(), &Korvastel::Binding::DataSource::MarkAsChanged);
    }
};

} // namespace Korvastel::KX::GUI
