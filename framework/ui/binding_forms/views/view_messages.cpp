#include "framework/ui/binding_forms/views/view_messages.h"
#include "engine/scene/scene_object.h"
#include "engine/time/frame.h"

namespace Korvastel::Forms::Binding {

void GUIViewOnShowEvent::OnShow() {
    if (isOn()) Delegates::MessageDelegateUtils::Invoke(messages);
}
void GUIViewOnHideEvent::OnHide() {
    if (isOn()) Delegates::MessageDelegateUtils::Invoke(messages);
}

GUIFormArgs ReadArgs(std::vector<ArgData>& args) {
    auto values = GUIFormArgArray::Create();
    for (auto& arg : args) values->Add(arg.key, Delegates::PropertyDelegateUtils::Get<Value>(arg.property));
    return values;
}

void ShowGUIForm::Show() {
    auto* formInfo = DBItemReferenceUtils::Get<IGUIFormInfo>(formReference);
    if (!formInfo) return Log::Error("No form info");
    auto* layerInfo = DBItemReferenceUtils::Get<IGUIFormLayerInfo>(customLayerReference);
    if (!layerInfo) layerInfo = formInfo->layer();
    auto* layer = GUIFormManager::GetLayer(layerInfo);
    if (!layer) return Log::Error("No module for layer \"{0}\"", layerInfo ? layerInfo->name() : "");
    layer->OpenForm({formInfo, immediate, {}, ReadArgs(args)});
}

template<class T, class B> static void DescribeMessages(B& type) { type.Field("messages", &T::messages); }
KORVASTEL_TYPE(GUIViewOnShowEvent, "Korvastel.Forms") { DescribeMessages<GUIViewOnShowEvent>(type); }
KORVASTEL_TYPE(GUIViewOnHideEvent, "Korvastel.Forms") { DescribeMessages<GUIViewOnHideEvent>(type); }
KORVASTEL_TYPE(ArgData, "Korvastel.Forms") {
    type.Field("key", &ArgData::key);
    type.Field("property", &ArgData::property);
}
KORVASTEL_TYPE(ShowGUIForm, "Korvastel.Forms") {
    type.Field("formReference", &ShowGUIForm::formReference).NotNull().ItemType<IGUIFormInfo>();
    type.Field("customLayerReference", &ShowGUIForm::customLayerReference).ItemType<IGUIFormLayerInfo>();
    type.Field("immediate", &ShowGUIForm::immediate);
    type.Field("args", &ShowGUIForm::args);
    type.Method("Show", &ShowGUIForm::Show);
}
KORVASTEL_TYPE(DBItemModel, "Korvastel.Forms") { type.Property("dbItem", &DBItemModel::dbItem); }

} // namespace Korvastel::Forms::Binding

namespace Korvastel::Extended {

void AppExitButton::Exit() {
    Log::Info("Exit");
    Frame::Quit();
}

KORVASTEL_TYPE(ItemModelIList, "Korvastel.Extended") {
    type.Property("list", &ItemModelIList::list);
    type.Property("count", &ItemModelIList::count);
    type.Property("hasElements", &ItemModelIList::hasElements);
    type.Property("firstElement", &ItemModelIList::firstElement);
    type.Property("lastElement", &ItemModelIList::lastElement);
}
KORVASTEL_TYPE(AppExitButton, "Korvastel.Extended") { type.Method("Exit", &AppExitButton::Exit); }

namespace Buttons {

// Those on the object and on its ancestors, while they are active.
template<class L> static std::vector<Ref<L>> ListenersAbove(SceneObject& from, const std::string& key) {
    std::vector<L*> found;
    for (auto* object = &from; object; object = object->parent())
        if (object->isActive()) object->GetAll(found);
    std::vector<Ref<L>> listeners;
    for (auto* listener : found)
        if (listener->key == key) listeners.emplace_back(listener);
    return listeners;
}

void UIEventSource::Send() {
    for (auto& listener : ListenersAbove<UIEventListener>(sceneObject(), key))
        if (listener) listener->Send();
}
void UIEventArgSource::Send() {
    for (auto& listener : ListenersAbove<UIEventArgListener>(sceneObject(), key))
        if (listener) listener->SetValue(Delegates::PropertyDelegateUtils::Get<Value>(property));
}
void UIEventArgListener::Set(const Value& value, bool hasValue) {
    _value = value;
    _hasValue = hasValue;
    OnDataChanged();
}

KORVASTEL_TYPE(UIEventSource, "Korvastel.Extended") {
    type.Field("key", &UIEventSource::key);
    type.Method("Send", &UIEventSource::Send);
}
KORVASTEL_TYPE(UIEventListener, "Korvastel.Extended") {
    type.Field("key", &UIEventListener::key);
    type.Field("callback", &UIEventListener::callback);
    type.Method("Send", &UIEventListener::Send);
}
KORVASTEL_TYPE(UIEventArgSource, "Korvastel.Extended") {
    type.Field("key", &UIEventArgSource::key);
    type.Field("property", &UIEventArgSource::property);
    type.Method("Send", &UIEventArgSource::Send);
}
KORVASTEL_TYPE(UIEventArgListener, "Korvastel.Extended") {
    type.Field("key", &UIEventArgListener::key);
    type.Property("value", &UIEventArgListener::value);
    type.Property("hasValue", &UIEventArgListener::hasValue);
    type.Method("SetValue", &UIEventArgListener::SetValue);
    type.Method("Clear", &UIEventArgListener::Clear);
}

} // namespace Buttons
} // namespace Korvastel::Extended
