#include "framework/ui/binding_forms/forms/gui_default_layer.h"
#include "engine/app/process_state.h"
#include "framework/content/database/db_utils.h"

namespace Korvastel::Forms {

using State = GUILayerFormState;

GUIDefaultLayer::ProcessPtr GUIDefaultLayer::FindProcess(const GUIFormRecord& record) const {
    auto at = std::find_if(_processes.begin(), _processes.end(), [&](auto& process) { return process->record.get() == &record; });
    return at == _processes.end() ? nullptr : *at;
}

void GUIDefaultLayer::EndProcess(GUIFormRecord& record, OpenGUIFormResultCode openResult, CloseGUIFormResultCode closeResult) {
    auto process = FindProcess(record);
    if (!process) return;
    std::erase(_processes, process); // first: who is answered may open or close the same form again
    StopRoutine(process->routine);
    for (auto& callback : std::exchange(process->openCallbacks, {})) callback({openResult, record.formInstance.get()});
    for (auto& callback : std::exchange(process->closeCallbacks, {})) callback(closeResult);
}

void GUIDefaultLayer::Start(const ProcessPtr& process) {
    _processes.push_back(process);
    if (sceneObject().isActive()) {
        Run(process);
    } else { // an inactive layer can't wait for anything
        Log::Error("{0}: the layer is inactive and can't change the form {1}", sceneObject().path(), process->record->formInfo->name());
        if (!process->isClosing) process->record->formState = State::None;
        else if (process->record->formInstance) DestroyInstance(process->record->formInstance.get());
        if (process->isClosing) return FinishHide(process);
        EndProcess(*process->record, OpenGUIFormResultCode::Failed, CloseGUIFormResultCode::Failed);
    }
}

void GUIDefaultLayer::Run(const ProcessPtr& process) {
    auto routine = StartRoutine(process->isClosing ? HideElement(process) : ShowElement(process));
    process->routine = routine;
    if (!IsCurrent(process)) StopRoutine(routine);
}

// Switching its object off has stopped what was on its way: forms that were moving have arrived, the others begin anew.
void GUIDefaultLayer::OnSwitchOn() {
    for (auto& process : std::vector(_processes)) {
        if (!IsCurrent(process)) continue;
        StopRoutine(process->routine);
        auto* form = process->record->formInstance.get();
        if (!process->isMoving || !form) {
            Run(process);
        } else if (process->isClosing) {
            DestroyInstance(form);
            FinishHide(process);
        } else {
            form->Show(true);
            FinishShow(process);
        }
    }
}

void GUIDefaultLayer::OpenForm(const OpenGUIFormParams& params, const OpenGUIFormCallback& callback) {
    auto record = FindRecord(params.formInfo);
    if (!record) record = AddRecord(*params.formInfo);
    if (record->formState == State::Ready && !record->formInstance) record->formState = State::None; // it went with what it was moved below
    if (record->formState == State::Hiding) EndProcess(*record, OpenGUIFormResultCode::Canceled, CloseGUIFormResultCode::Canceled);
    if (record->formState == State::Showing || record->formState == State::Ready) {
        UpdateForm(*record, params);
        auto process = FindProcess(*record);
        if (process && !process->isClosing) process->openCallbacks.push_back(callback);
        else callback({OpenGUIFormResultCode::Success, record->formInstance.get()});
        return;
    }
    record->formState = State::Showing;
    OnOpenForm(params);
    auto process = Make<Process>();
    process->record = record;
    process->open = params;
    if (callback) process->openCallbacks.push_back(callback);
    Start(process);
    formListChanged();
}

void GUIDefaultLayer::UpdateForm(GUIFormRecord& record, const OpenGUIFormParams& params) {
    beforeFormUpdate(params.formInfo);
    record.argArray = params.argArray;
    if (auto* form = record.formInstance.get()) {
        GUIFormUtils::SetViewsParams(*form, params.argArray);
        form->sceneObject().setSiblingIndex(-1); // drawn on top
    }
    afterFormUpdate(params.formInfo);
    formChanged(params.formInfo);
}

bool GUIDefaultLayer::Tell(const ProcessPtr& process, FormEvent& first, FormEvent& second) {
    IGUIFormInfo* formInfo = process->record->formInfo;
    for (auto* event : {&first, &second, &formChanged}) {
        (*event)(formInfo);
        if (!IsCurrent(process)) return false;
    }
    return true;
}

Routine GUIDefaultLayer::ShowElement(ProcessPtr process) {
    auto record = process->record;
    if (!Tell(process, beforeShow, beforeFormShow)) co_return;
    if (!record->formInstance) {
        struct Template {
            bool isLoaded = false;
            SceneObject* root = nullptr;
        };
        auto original = std::make_shared<Template>();
        DB::DBUtils::LoadLater(record->formInfo, "Template", loadTemplateImmediate, [original](const std::vector<ObjectPtr>& assets) {
            original->isLoaded = true;
            original->root = DB::DBUtils::First<SceneObject>(assets);
        });
        while (!original->isLoaded) co_await NextFrame();
        if (!original->root) {
            Log::Error("No template for form {0}", record->formInfo->name());
            record->formState = State::None;
            EndProcess(*record, OpenGUIFormResultCode::Failed, CloseGUIFormResultCode::Failed);
            co_return;
        }
        auto* root = process->open.customFormRoot ? process->open.customFormRoot.get() : &sceneObject();
        record->formInstance = &CreateInstance(*record->formInfo, *original->root, root, record->id);
        if (!IsCurrent(process)) co_return;
    }
    if (!record->formInstance->showed()) {
        GUIFormUtils::SetViewsParams(*record->formInstance, process->open.argArray);
        GUIFormUtils::ShowViews(*record->formInstance);
        process->isMoving = true;
        if (IsCurrent(process) && record->formInstance) record->formInstance->Show(process->open.immediate);
        while (IsCurrent(process) && record->formInstance && record->formInstance->isChanging()) co_await NextFrame();
    }
    if (IsCurrent(process)) FinishShow(process);
}

void GUIDefaultLayer::FinishShow(ProcessPtr process) {
    auto record = process->record;
    IGUIFormInfo* formInfo = record->formInfo;
    record->formState = State::Ready;
    EndProcess(*record, OpenGUIFormResultCode::Success, CloseGUIFormResultCode::Success);
    afterShow(formInfo);
    afterFormShow(formInfo);
    formChanged(formInfo);
}

void GUIDefaultLayer::CloseForm(const CloseGUIFormParams& params, const CloseGUIFormCallback& callback) {
    auto record = FindRecord(params.id);
    if (!record || record->formState == State::None) return callback(CloseGUIFormResultCode::Unknown);
    auto running = FindProcess(*record);
    if (running && running->isClosing) return running->closeCallbacks.push_back(callback);
    EndProcess(*record, OpenGUIFormResultCode::Canceled, CloseGUIFormResultCode::Canceled);
    if (record->formState == State::None) return callback(CloseGUIFormResultCode::Success); // who was answered has closed it
    record->formState = State::Hiding;
    OnCloseForm(params);
    auto process = Make<Process>();
    process->record = record;
    process->isClosing = true;
    process->closeImmediate = params.immediate;
    if (callback) process->closeCallbacks.push_back(callback);
    Start(process);
    formListChanged();
}

Routine GUIDefaultLayer::HideElement(ProcessPtr process) {
    auto record = process->record;
    if (!Tell(process, beforeHide, beforeFormHide)) co_return;
    if (record->formInstance && !record->formInstance->hided()) {
        GUIFormUtils::HideViews(*record->formInstance);
        process->isMoving = true;
        if (IsCurrent(process) && record->formInstance) record->formInstance->Hide(process->closeImmediate);
        while (IsCurrent(process) && record->formInstance && record->formInstance->isChanging()) co_await NextFrame();
    }
    if (!IsCurrent(process)) co_return;
    DestroyInstance(record->formInstance.get());
    if (IsCurrent(process)) FinishHide(process);
}

void GUIDefaultLayer::FinishHide(ProcessPtr process) {
    auto record = process->record;
    IGUIFormInfo* formInfo = record->formInfo;
    record->formState = State::None;
    record->formInstance = nullptr;
    EndProcess(*record, OpenGUIFormResultCode::Success, CloseGUIFormResultCode::Success);
    afterHide(formInfo);
    afterFormHide(formInfo);
    formChanged(formInfo);
}

void GUIDefaultLayer::CloseAllForms() {
    for (auto& process : std::exchange(_processes, {})) StopRoutine(process->routine);
    for (auto& record : std::exchange(_records, {})) {
        if (auto* form = record->formInstance.get()) {
            record->formState = State::Hiding;
            if (!form->hided()) {
                GUIFormUtils::HideViews(*form);
                form->Hide(true);
            }
            DestroyInstance(record->formInstance.get());
        }
        record->formState = State::None;
        record->formInstance = nullptr;
    }
    OnClear();
    formListChanged();
}

static const ProcessReset reset([] {
    GUIStackLayer::addToStack().Clear();
    GUIStackLayer::removeFromStack().Clear();
});
Event<IGUIFormInfo*>& GUIStackLayer::addToStack() {
    static Event<IGUIFormInfo*> added;
    return added;
}
Event<IGUIFormInfo*>& GUIStackLayer::removeFromStack() {
    static Event<IGUIFormInfo*> removed;
    return removed;
}

void GUIStackLayer::OnOpenForm(const OpenGUIFormParams& params) {
    auto* last = lastStackElement();
    if (last && last->item == params.formInfo) return;
    addToStack()(params.formInfo);
    if (auto previous = last ? FindRecord(last->item) : nullptr) {
        _makingRoom = true;
        CloseForm({previous->id, false});
        _makingRoom = false;
    }
    _stackElements.push_back({params.formInfo, std::make_shared<Json::Hash>()});
}

void GUIStackLayer::OnCloseForm(const CloseGUIFormParams& params) {
    auto record = FindRecord(params.id);
    removeFromStack()(record->formInfo);
    if (_makingRoom) return;
    if (!_stackElements.empty()) _stackElements.pop_back();
    if (auto* below = lastStackElement()) OpenForm({below->item, false, {}, nullptr});
    if (record->formInstance) record->formInstance->sceneObject().setSiblingIndex(-1); // it hides over the one that came back
}

KORVASTEL_TYPE(GUIDefaultLayer, "Korvastel.Forms") {
    type.Field("loadTemplateImmediate", &GUIDefaultLayer::loadTemplateImmediate);
    type.Event("formChanged", &GUIDefaultLayer::formChanged);
}
KORVASTEL_TYPE(GUIStackLayer, "Korvastel.Forms") { type.Property("canGoBack", &GUIStackLayer::canGoBack); }

} // namespace Korvastel::Forms
