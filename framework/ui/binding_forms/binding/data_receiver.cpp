#include "framework/ui/binding_forms/binding/data_receiver.h"
#include "engine/app/log.h"
#include "engine/object/raised_flag.h"
#include "engine/scene/scene_object.h"
#include "engine/time/frame.h"

namespace Korvastel::Binding {

void DataSourceList::Add(Object* candidate) {
    auto* source = Cast<IDataSource>(candidate);
    if (source && std::find(_sources.begin(), _sources.end(), source) == _sources.end()) _sources.emplace_back(source);
}

void DataReceiver::OnSwitchOn() {
    if (!_hasInitialization && Frame::isRunning()) Initialize();
    if (receiverEnabled()) UpdateReceiver();
}

void DataReceiver::Initialize() {
    _hasInitialization = true;
    _initialized = Init();
    if (_initialized) return UpdateDataSourceList();
    auto* type = Types::Of(*this);
    Log::Write(Log::Level::Error, "Cant initialize receiver " + std::string(type->simpleName) + "\n" + sceneObject().path(), this);
}

void DataReceiver::ForceInit() {
    Initialize();
    if (receiverEnabled()) UpdateReceiver();
}

void DataReceiver::UpdateDataSourceList() {
    LeaveSources();
    DataSourceList list;
    GetDataSources(list);
    _dataSources = list.sources();
    _hasSourceList = true;
    for (auto& source : _dataSources) DataBindingUtils::AddReceiver(*source, *this);
}

void DataReceiver::LeaveSources() {
    for (auto& source : std::exchange(_dataSources, {}))
        if (auto* held = source.last()) DataBindingUtils::RemoveReceiver(*held, *this);
    _hasSourceList = false;
}

bool DataReceiver::allSourcesEnabled() const {
    return _hasSourceList &&
           std::all_of(_dataSources.begin(), _dataSources.end(), [](auto& source) { return source && source->sourceEnabled(); });
}

void DataReceiver::UpdateReceiver() {
    if (!canUpdateDisabled() && !allSourcesEnabled()) return;
    OnUpdateReceiver();
    receiverUpdated();
}

void DataTranslator::OnDataChanged() {
    if (!_preventCallback) DataBindingUtils::UpdateReceivers(*this);
}

void DataTranslator::OnUpdateReceiver() {
    if (!allSourcesEnabled()) {
        if (!std::exchange(_hasData, false)) return;
        ClearData();
        return OnDataChanged();
    }
    bool changed = false;
    {
        RaisedFlag preparing(_preventCallback);
        changed = PrepareData();
    }
    if (std::exchange(_hasData, true) && !changed) return;
    DataBindingUtils::UpdateReceivers(*this);
}

KORVASTEL_TYPE(DataReceiver, "Korvastel.Binding") {
    type.Field("priority", &DataReceiver::order);
    type.Method("UpdateReceiver", &DataReceiver::UpdateReceiver);
    type.Method("ForceInit", &DataReceiver::ForceInit);
    type.Event("receiverUpdated", &DataReceiver::receiverUpdated);
}
KORVASTEL_TYPE(DataTranslator, "Korvastel.Binding") { type.Property("hasData", &DataTranslator::hasData); }

} // namespace Korvastel::Binding
