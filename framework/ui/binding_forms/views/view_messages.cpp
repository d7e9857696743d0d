#include "framework/ui/binding_forms/views/view_messages.h"
#include "engine/scene/scene_object.h"
#include "engine/time/frame.h"
#include "framework/content/database/own_checks.h"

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
    auto* formInfo = formReference.get();
    if (!formInfo) return Log::Write(Log::Level::Error, "No form info", this);
    auto* layerInfo = customLayerReference.get();
    if (!layerInfo) layerInfo = formInfo->layer();
    auto* layer = GUIFormManager::GetLayer(layerInfo);
    if (!layer) return Log::Write(Log::Level::Error, Format("No module for layer \"{0}\"", layerInfo ? layerInfo->name() : ""), this);
    layer->OpenForm({formInfo, immediate, {}, ReadArgs(args)});
}

static const DB::ObjectCheck opensSomewhere(+[](ShowGUIForm& show, const DB::TellMistake& tell) {
    auto* formInfo = show.formReference.get();
    if (formInfo && !formInfo->layer() && !show.customLayerReference.get())
        tell("formReference", "the form never opens: give " + formInfo->name() + " a \"layer\", or this a \"customLayerReference\"");
});

template<class T, class B> static void DescribeMessages(B& type) { type.Field("messages", &T::messages); }
KORVASTEL_TYPE(GUIViewOnShowEvent, "Korvastel.Forms") { DescribeMessages<GUIViewOnShowEvent>(type); }
KORVASTEL_TYPE(GUIViewOnHideEvent, "Korvastel.Forms") { DescribeMessages<GUIViewOnHideEvent>(type); }
KORVASTEL_TYPE(ArgData, "Korvastel.Forms") {
    type.Field("key", &ArgData::key);
    type.Field("property", &ArgData::property);
}
KORVASTEL_TYPE(ShowGUIForm, "Korvastel.Forms") {
    type.Field("formReference", &ShowGUIForm::formReference).NotNull();
    type.Field("customLayerReference", &ShowGUIForm::customLayerReference);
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
KORVASTEL_TYPE(BackFormMessage, "Korvastel.Extended") { type.Field("messages", &BackFormMessage::messages); }
KORVASTEL_TYPE(CloseFormMessage, "Korvastel.Extended") { type.Field("messages", &CloseFormMessage::messages); }
KORVASTEL_TYPE(AppExitButton, "Korvastel.Extended") { type.Method("Exit", &AppExitButton::Exit); }

} // namespace Korvastel::Extended
