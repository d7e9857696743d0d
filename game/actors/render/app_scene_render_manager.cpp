#include "game/actors/render/app_scene_render_manager.h"
#include "engine/value/format.h"

namespace Korvastel::KX::Render {

void SceneTextureRenderContainer::setSceneSize(Vector3 size) {
    _sceneSize = size;
    UpdatePositions();
}
void SceneTextureRenderContainer::AddScene(std::shared_ptr<ISceneRenderProcess> scene) {
    _scenes.push_back(std::move(scene));
    UpdatePositions();
}
void SceneTextureRenderContainer::RemoveScene(const ISceneRenderProcess& scene) {
    std::erase_if(_scenes, [&](auto& known) { return known.get() == &scene; });
    UpdatePositions();
}
std::shared_ptr<ISceneRenderProcess> SceneTextureRenderContainer::FindScene(int32_t id) const {
    auto found = std::ranges::find_if(_scenes, [&](auto& scene) { return scene->id() == id; });
    return found == _scenes.end() ? nullptr : *found;
}
void SceneTextureRenderContainer::UpdatePositions() {
    for (size_t i = 0; i < _scenes.size(); ++i)
        if (auto* transform = _scenes[i]->transform()) transform->setLocalPosition({_sceneSize.x * static_cast<float>(i), 0, 0});
}

void AppSceneRenderManager::AddScene(std::shared_ptr<ISceneRenderProcess> scene) {
    if (auto* root = scene->sceneObject()) {
        root->SetParent(&sceneObject(), Keep::Local);
        root->name = Format("Scene_{0}", scene->id());
    }
    _sceneContainer.AddScene(std::move(scene));
}
void AppSceneRenderManager::OnSwitchOn() {
    BaseAppComponent::OnSwitchOn();
    _sceneContainer.setSceneSize(sceneSize);
}

KORVASTEL_TYPE(AppSceneRenderManager, "Korvastel.KX") { type.Field("_sceneSize", &AppSceneRenderManager::sceneSize); }

} // namespace Korvastel::KX::Render
