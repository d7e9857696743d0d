#include "framework/ui/binding_forms/forms/gui_form.h"
#include "framework/core/pooling/instance_pool.h"

namespace Korvastel::Forms {

bool BaseGUIForm::IsParent(const SceneObject& object) const { return object.GetAbove<IGUIForm>(Search::All) == this; }

template<class T> std::vector<Ref<T>> BaseGUIForm::Collect() const {
    std::vector<Ref<T>> own;
    for (T* found : sceneObject().AllBelow<T>(Search::All))
        if (IsParent(Cast<Component>(found)->sceneObject())) own.emplace_back(found);
    return own;
}

const std::vector<Ref<IGUIView>>& BaseGUIForm::GetViews() {
    InitGroup(false);
    return _views;
}

void BaseGUIForm::InitGroup(bool force) {
    if (_inited && !dynamicGroup && !force) return;
    for (auto& view : _views)
        if (view) view->setParent(nullptr);
    _views = Collect<IGUIView>();
    std::stable_sort(_views.begin(), _views.end(), [](auto& a, auto& b) { return a->priority() < b->priority(); });
    for (auto& view : _views) view->setParent(this);
    Init();
    _inited = true;
}

void GUIForm::SetState(GUIFormState state) {
    _state = state;
    OnStateChanged();
    stateChanged();
}

bool GUIForm::isAppearanceReady() const {
    return std::all_of(_appearanceComponents.begin(), _appearanceComponents.end(), [](auto& appearance) { return !appearance || appearance->isReady(); });
}

bool GUIForm::ChangeAppearance(bool show, bool immediate) {
    StopAllRoutines(); // the wait of an earlier change
    if (!_hasAppearanceComponents || dynamicGroup) {
        _appearanceComponents = Collect<IFormAppearance>();
        _hasAppearanceComponents = true;
    }
    SetState(show ? GUIFormState::Showing : GUIFormState::Hiding);
    for (auto& appearance : std::vector(_appearanceComponents)) {
        if (!appearance) continue;
        if (show) appearance->Show(immediate);
        else appearance->Hide(immediate);
    }
    // An inactive form can't wait: it counts as changed at once.
    if (isAppearanceReady() || !sceneObject().isActive()) SetState(show ? GUIFormState::Showed : GUIFormState::Hided);
    else StartRoutine(WaitForAppearance(show));
    return true;
}

Routine GUIForm::WaitForAppearance(bool show) {
    while (!isAppearanceReady()) co_await NextFrame();
    SetState(show ? GUIFormState::Showed : GUIFormState::Hided);
}

void GUIForm::Close() {
    if (auto close = formClose) close->Close(*this);
}

GUIForm& GUIFormUtils::CreateInstance(Pooling::InstancePoolManager& pool, IGUIFormInfo& formInfo, SceneObject& original, SceneObject* root, bool isPooled) {
    auto& instance = pool.PoolClone(original, root, isPooled);
    instance.SetActive(true);
    instance.name = formInfo.name();
    auto& form = instance.GetOrAdd<GUIForm>();
    form.formInfo = &formInfo;
    return form;
}
void GUIFormUtils::ShowViews(IGUIForm& form) {
    SendMessageToViews<IGUIView>(form, [](IGUIView& view) { view.Show(); });
}
void GUIFormUtils::HideViews(IGUIForm& form) {
    SendMessageToViews<IGUIView>(form, [](IGUIView& view) { view.Hide(); });
}
void GUIFormUtils::SetViewsParams(IGUIForm& form, const GUIFormArgs& args) {
    if (args) SendMessageToViews<IGUIViewParamsHandler>(form, [&](IGUIViewParamsHandler& view) { view.OnParams(args); });
}
std::string GUIFormUtils::GetDataCode(IGUIView& view) { return view.name() + '.' + std::string(Types::Of(view.object())->simpleName); }

static Json::Hash& DataOf(IGUIView& view, Json::Hash& data) {
    Value& child = data[GUIFormUtils::GetDataCode(view)];
    if (!child.hash()) child = std::make_shared<Json::Hash>();
    return *child.hash();
}
void GUIFormUtils::LoadViewsData(IGUIForm& form, Json::Hash& data) {
    SendMessageToViews<IGUIViewSavable>(form, [&](IGUIViewSavable& view) { view.OnLoadData(DataOf(view, data)); });
}
void GUIFormUtils::SaveViewsData(IGUIForm& form, Json::Hash& data) {
    SendMessageToViews<IGUIViewSavable>(form, [&](IGUIViewSavable& view) { view.OnSaveData(DataOf(view, data)); });
}

KORVASTEL_TYPE(IGUIFormInfo, "Korvastel.Forms") {}
KORVASTEL_TYPE(GUILayerInfo, "Korvastel.Forms") {}
KORVASTEL_TYPE(BaseGUIFormInfo, "Korvastel.Forms") {}
KORVASTEL_TYPE(GUIFormInfo, "Korvastel.Forms") {
    type.Field("pool", &GUIFormInfo::isPooled);
    type.Field("layer", &GUIFormInfo::formLayer);
    type.SubAsset<SceneObject>("Template");
}
KORVASTEL_TYPE(BaseGUIForm, "Korvastel.Forms") { type.Field("dynamicGroup", &BaseGUIForm::dynamicGroup); }
KORVASTEL_TYPE(GUIForm, "Korvastel.Forms") {
    type.Property("formInfo", &GUIForm::info);
    type.Property("showed", &GUIForm::showed);
    type.Property("hided", &GUIForm::hided);
    type.Method("Close", &GUIForm::Close);
    type.Event("stateChanged", &GUIForm::stateChanged);
}

} // namespace Korvastel::Forms
