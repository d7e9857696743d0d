#include "game/actors/render/scene_render.h"
#include "engine/device/device.h"
#include "engine/math/rounding.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "framework/core/common/hash_code.h"

namespace Korvastel::KX::Render {

void BaseSceneRenderProcess::Initialize(SceneObject& root) {
    _root = &root;
    _camera = root.GetBelow<Camera>();
    _enabled = root.activeSelf();
    OnInitialize();
}
void BaseSceneRenderProcess::Destroy() {
    if (_root) _root->Destroy();
    _root = nullptr;
    _renderTexture = nullptr;
    _camera = nullptr;
    OnDestroy();
}
void BaseSceneRenderProcess::Activate(bool active) {
    _enabled = active;
    if (_root) _root->SetActive(active);
}

bool BaseSceneRenderProcess::IsCurrentSize(int32_t width, int32_t height) const {
    return _renderTexture && _renderTexture->width() == width && _renderTexture->height() == height;
}
void BaseSceneRenderProcess::ResizeTexture(int32_t width, int32_t height) {
    _renderTexture = Make<RenderTexture>(width, height);
    _renderTexture->setName(Format("{0:X8}_{1}x{2}", _id, width, height));
    if (_camera) _camera->target = _renderTexture.get();
}
void BaseSceneRenderProcess::SetupCameraOffsets(const CameraRenderOffsets& offsets) {
    if (!_camera) return;
    _camera->transform().setLocalPosition(offsets.cameraPosition);
    _camera->transform().setEuler(offsets.cameraRotation);
}

void AppSceneRenderManager::AddScene(const std::shared_ptr<ISceneRenderProcess>& process) {
    if (auto* root = process->sceneObject()) {
        root->SetParent(&sceneObject());
        root->name = Format("Scene_{0}", process->id());
    }
    _scenes.push_back(process);
    UpdatePositions();
}
void AppSceneRenderManager::RemoveScene(const ISceneRenderProcess& process) {
    std::erase_if(_scenes, [&](auto& scene) { return scene.get() == &process; });
    UpdatePositions();
}
ISceneRenderProcess* AppSceneRenderManager::FindScene(int32_t id) const {
    auto found = std::ranges::find(_scenes, id, [](auto& scene) { return scene->id(); });
    return found == _scenes.end() ? nullptr : found->get();
}
void AppSceneRenderManager::UpdatePositions() {
    for (size_t i = 0; i < _scenes.size(); ++i)
        if (auto* transform = _scenes[i]->transform()) transform->setLocalPosition({sceneSize.x * static_cast<float>(i), 0, 0});
}

SceneObject& SceneRenderUtils::CreateEmptyRenderScene() {
    int32_t layer = Layers::IndexOf("CharacterRealtimeRender");
    auto& root = SceneObject::Create("Scene");
    auto& camera = SceneObject::Create("Camera", &root).Add<Camera>();
    camera.cullingMask.bits = Layers::Mask({"CharacterRealtimeRender"});
    camera.farPlane = 20;
    root.setLayerWithChildren(layer);
    return root;
}

static std::pair<int32_t, int32_t> GetRealSize(const RectTransform& rect) {
    Vector3 scale = rect.worldScale();
    return {Truncate(rect.size().x * scale.x), Truncate(rect.size().y * scale.y)};
}

bool DataTranslatorSceneRenderProcess::Init() {
    _renderId = HashCode(std::string_view(Device::NewGuid()));
    return static_cast<bool>(rect);
}
bool DataTranslatorSceneRenderProcess::PrepareData() {
    _isReady = false; // the next frame shows the new data
    return true;
}

bool DataTranslatorSceneRenderProcess::CanRender() const {
    if (!rect || !rect->sceneObject().isActive()) return false;
    auto [width, height] = GetRealSize(*rect);
    auto* graphic = rect->sceneObject().Get<Graphic>();
    auto* canvas = rect->sceneObject().GetAbove<Canvas>();
    return width > 10 && height > 10 && canvas && canvas->isOn() && graphic && graphic->inheritedAlpha() > 0;
}
void DataTranslatorSceneRenderProcess::AddRender() {
    auto [width, height] = GetRealSize(*rect);
    if (!_renderProcess) {
        _renderProcess = CreateRenderProcess(_renderId);
        if (_renderProcess) _renderProcess->ResizeTexture(width, height);
    }
    if (_renderProcess && !_renderProcess->enabled()) _renderProcess->Enable();
    _isRenderProcessInitialized = _renderProcess && InitializeRenderProcess();
    _isReady = true;
    OnDataChanged();
}

void DataTranslatorSceneRenderProcess::OnFrame() {
    if (!initialized()) return;
    if (CanRender()) {
        if (!_isReady) AddRender();
        auto [width, height] = GetRealSize(*rect);
        if (!_renderProcess || _renderProcess->IsCurrentSize(width, height)) return;
        _renderProcess->ResizeTexture(width, height);
        OnDataChanged();
    } else if (_isReady) {
        if (_renderProcess && _renderProcess->enabled()) _renderProcess->Disable();
        _isReady = false;
        OnDataChanged();
    }
}
void DataTranslatorSceneRenderProcess::OnSwitchOff() {
    DataTranslator::OnSwitchOff();
    if (_renderProcess && _renderProcess->enabled()) _renderProcess->Disable();
    _isReady = false;
}
void DataTranslatorSceneRenderProcess::OnTeardown() {
    DataTranslator::OnTeardown();
    if (auto process = std::exchange(_renderProcess, nullptr)) DestroyProcess(*process);
}

KORVASTEL_TYPE(AppSceneRenderManager, "Korvastel.KX") { type.Field("_sceneSize", &AppSceneRenderManager::sceneSize); }
KORVASTEL_TYPE(DataTranslatorSceneRenderProcess, "Korvastel.KX") {
    type.Field("_rectTransform", &DataTranslatorSceneRenderProcess::rect).NotNull();
    type.Property("texture", &DataTranslatorSceneRenderProcess::texture);
    type.Property("hasTexture", &DataTranslatorSceneRenderProcess::hasTexture);
    type.Property("renderProcess", &DataTranslatorSceneRenderProcess::renderProcess);
}

} // namespace Korvastel::KX::Render
