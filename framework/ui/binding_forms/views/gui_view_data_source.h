#pragma once
#include "framework/ui/binding_forms/binding/data_source.h"
#include "framework/ui/binding_forms/forms/gui_view.h"

namespace Korvastel::Forms::Binding {

using Korvastel::Binding::DataEventReceivers;
using Korvastel::Binding::IDataSource;

// A view that is a source for screens: it has data while it is shown.
class GUIViewDataSource : public GUIView, public virtual IDataSource {
public:
    bool sourceEnabled() const override { return showed(); }
    DataEventReceivers& receivers() override { return _dataReceivers; }
    void MarkAsChanged() { OnDataChanged(); }
protected:
    void OnShow() override { OnDataChanged(); }
    void OnHide() override { OnDataChanged(); }
    virtual void OnDataChanged();
private:
    DataEventReceivers _dataReceivers;
};

} // namespace Korvastel::Forms::Binding
