#include "framework/ui/binding_forms/views/form_arg_views.h"
#include "engine/app/profiler.h"
#include "engine/scene/scene_object.h"

namespace Korvastel::Forms::Binding::Args {

void GUIViewFormArg::OnParams(const GUIFormArgs& args) {
    _argArray = args;
    _argValue = {};
    _hasArgValue = args && args->GetValue(key, _argValue);
    argChanged();
    OnDataChanged();
}

void GUIViewFormArg::OnTeardown() {
    _argArray = nullptr;
    _argValue = _tableValue = {};
}

void GUIViewFormArg::LeaveTables() {
    for (auto& table : std::exchange(_tables, {}))
        if (auto* held = table.last()) held->changed().Remove({this, &GUIViewFormArg::ReadTables});
}
void GUIViewFormArg::FindTables() {
    LeaveTables();
    for (auto* table : sceneObject().AllAbove<IValueTable>(Search::All)) {
        _tables.emplace_back(table);
        table->changed().Add({this, &GUIViewFormArg::ReadTables});
    }
    ReadTables();
}
void GUIViewFormArg::ReadTables() {
    _hasTableValue = false;
    _tableValue = {};
    for (auto& table : _tables)
        if (table && table->GetValue(key, _tableValue)) {
            _hasTableValue = true;
            break;
        }
    OnDataChanged();
}

void GUIViewFormArgCallback::SendCallback() {
    auto arguments = Delegates::PropertyDelegateUtils::GetAll(callbackArgs);
    Value callback = value();
    if (callback.isNone()) return Delegates::MessageDelegateUtils::InvokeWithArgs(defaultCallback, arguments);
    if (arguments.size() > 4) return Log::Warning("Unsupported arg count ({0})", arguments.size());
    auto target = CastShared<FormCallback>(callback.If<ObjectPtr>() ? *callback.If<ObjectPtr>() : nullptr);
    if (!target) ThrowInvalidConversion(callback, typeid(FormCallback));
    target->Invoke(arguments);
}

template<class T> void GUIFormValueTranslator<T>::OnSwitchOn() {
    DataTranslator::OnSwitchOn();
    if (!_table) OnHierarchyChanged();
}
template<class T> void GUIFormValueTranslator<T>::OnTeardown() {
    DataTranslator::OnTeardown();
    _value = {};
}
template<class T> void GUIFormValueTranslator<T>::OnHierarchyChanged() {
    _table = sceneObject().template GetAbove<IValueTable>(Search::All);
    UpdateDataSourceList();
    UpdateReceiver();
}
template<class T> bool GUIFormValueTranslator<T>::PrepareData() {
    Value found;
    bool had = std::exchange(_hasFormValue, _table && _table->GetValue(key, found));
    return Replace(_value, _hasFormValue ? T(FromValue<T>(found)) : defaultValue) || had != _hasFormValue;
}
template class GUIFormValueTranslator<Color>;
template class GUIFormValueTranslator<Value>;

bool GUIFormValueTable::Init() {
    return std::all_of(values.begin(), values.end(), [](ValueData& data) { return data.valueProperty.Initialize<Value>(); });
}
void GUIFormValueTable::GetDataSources(DataSourceList& sources) {
    for (auto& data : values) sources.Add(data.valueProperty);
}
bool GUIFormValueTable::PrepareData() {
    changed()();
    return true;
}
bool GUIFormValueTable::GetValue(const std::string& key, Value& value) const {
    value = {};
    if (!allSourcesEnabled()) return false;
    for (auto& data : values)
        if (GUIFormArgUtils::IsSameKey(data.key, key)) {
            value = data.valueProperty.GetValue<Value>();
            return true;
        }
    return false;
}

void GUIFormCallbackTable::OnSwitchOn() {
    for (auto& data : callbacks) data.message.Initialize(true);
}
bool GUIFormCallbackTable::GetValue(const std::string& key, Value& value) const {
    value = {};
    for (auto& data : callbacks)
        if (GUIFormArgUtils::IsSameKey(data.key, key)) {
            value = Make<FormCallback>(0, [message = data.message](std::span<const Value>) { message.Invoke(); });
            return true;
        }
    return false;
}

KORVASTEL_TYPE(GUIViewFormArg, "Korvastel.Forms") {
    type.Field("key", &GUIViewFormArg::key).NotEmpty();
    type.Property("value", &GUIViewFormArg::value);
    type.Property("hasValue", &GUIViewFormArg::hasValue);
    type.Event("argChanged", &GUIViewFormArg::argChanged);
}
KORVASTEL_TYPE(GUIViewFormArgCallback, "Korvastel.Forms") {
    type.Field("callbackArgs", &GUIViewFormArgCallback::callbackArgs);
    type.Field("defaultCallback", &GUIViewFormArgCallback::defaultCallback).Passing(FieldInfo::AnyNumber);
    type.Method("SendCallback", &GUIViewFormArgCallback::SendCallback);
}
template<class T, class B> static void DescribeTranslator(B& type) {
    type.Field("key", &T::key);
    type.Field("defaultValue", &T::defaultValue);
    type.Property("value", &T::value);
    type.Property("hasFormValue", &T::hasFormValue);
}
KORVASTEL_TYPE(GUIFormColorTranslator, "Korvastel.Forms") { DescribeTranslator<GUIFormColorTranslator>(type); }
KORVASTEL_TYPE(GUIFormObjectTranslator, "Korvastel.Forms") { DescribeTranslator<GUIFormObjectTranslator>(type); }
KORVASTEL_TYPE(GUIFormValueTable::ValueData, "Korvastel.Forms") {
    type.Field("key", &GUIFormValueTable::ValueData::key);
    type.Field("valueProperty", &GUIFormValueTable::ValueData::valueProperty);
}
KORVASTEL_TYPE(GUIFormValueTable, "Korvastel.Forms") { type.Field("values", &GUIFormValueTable::values); }
KORVASTEL_TYPE(GUIFormCallbackTable::CallbackData, "Korvastel.Forms") {
    type.Field("key", &GUIFormCallbackTable::CallbackData::key);
    type.Field("message", &GUIFormCallbackTable::CallbackData::message);
}
KORVASTEL_TYPE(GUIFormCallbackTable, "Korvastel.Forms") { type.Field("callbacks", &GUIFormCallbackTable::callbacks); }

} // namespace Korvastel::Forms::Binding::Args

namespace Korvastel::Forms::Binding {

void GUIViewDataSource::OnDataChanged() {
    static Profiler::Sampler sampler("DataSource.OnDataChanged");
    Profiler::Sample sample(sampler);
    _dataReceivers.Invoke();
}
KORVASTEL_TYPE(GUIViewDataSource, "Korvastel.Forms") { type.Method("MarkAsChanged", &GUIViewDataSource::MarkAsChanged); }

} // namespace Korvastel::Forms::Binding
