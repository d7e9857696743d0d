#include "framework/ui/binding_forms/binding/data_receiver.h"
#include "framework/ui/binding_forms/references/form_reference.h"

namespace Korvastel::Forms::Binding::Reference {

using Delegates::PropertyDelegate;
using Forms::Reference::GUIViewFormReference;
using Korvastel::Binding::DataReceiver;
using Korvastel::Binding::DataSourceList;

// Chooses the form that the reference beside it shows.
class DataReceiverFormReference : public DataReceiver {
public:
    PropertyDelegate sourceProperty;
    bool clearArgsOnChange = true;
private:
    bool Init() override {
        _reference = sceneObject().Get<GUIViewFormReference>();
        return _reference && sourceProperty.Initialize<IGUIFormInfo*>();
    }
    void GetDataSources(DataSourceList& sources) override { sources.Add(sourceProperty); }
    void OnUpdateReceiver() override {
        auto* formInfo = sourceProperty.GetValue<IGUIFormInfo*>();
        if (_reference && _reference->currentGUIFormInfo() != formInfo) _reference->Init(formInfo, clearArgsOnChange);
    }
    Ref<GUIViewFormReference> _reference;
};
KORVASTEL_TYPE(DataReceiverFormReference, "Korvastel.Forms") {
    type.Field("sourceProperty", &DataReceiverFormReference::sourceProperty).NotNull();
    type.Field("clearArgsOnChange", &DataReceiverFormReference::clearArgsOnChange);
}

// Gives the form in the reference beside it values of the outer screen as its item; the first one counts.
class DataReceiverFormReferenceParams : public DataReceiver {
public:
    std::vector<PropertyDelegate> params;
private:
    bool Init() override {
        _reference = sceneObject().Get<GUIViewFormReference>();
        return _reference && std::all_of(params.begin(), params.end(), [](PropertyDelegate& param) { return param.Initialize<Value>(); });
    }
    void GetDataSources(DataSourceList& sources) override {
        for (auto& param : params) sources.Add(param);
    }
    void OnUpdateReceiver() override {
        auto args = GUIFormArgArray::Create();
        for (auto& param : params) args->Add("item", param.GetValue<Value>());
        if (_reference) _reference->SetContextParams(args);
    }
    Ref<GUIViewFormReference> _reference;
};
KORVASTEL_TYPE(DataReceiverFormReferenceParams, "Korvastel.Forms") { type.Field("params", &DataReceiverFormReferenceParams::params).NotEmpty(); }

} // namespace Korvastel::Forms::Binding::Reference
