#include "framework/core/render/render_utils.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/particle_system.h"
#include "engine/scene/scene_object.h"

namespace Korvastel::Render {

void RenderUtils::ForceRenderToTexture(Camera& camera, Texture& texture2D, int depthBuffer, int antiAliasing) {
    auto picture = RenderTexture::Temporary(texture2D.width(), texture2D.height(), depthBuffer, antiAliasing);
    camera.target = picture;
    camera.Render();
    camera.target = nullptr;
    texture2D.Copy(*picture, Rect({}, picture->size()), 0, 0);
    RenderTexture::SetActive(nullptr);
}

Bounds RenderUtils::CalculateBounds(const SceneObject& sceneObject) {
    Bounds bounds{sceneObject.transform().position(), {}};
    bool hasBounds = false;
    CalculateBoundsForSceneObject(sceneObject.transform(), hasBounds, bounds);
    return bounds;
}

void RenderUtils::CalculateBoundsForSceneObject(const Transform& transform, bool& hasBounds, Bounds& bounds) {
    const SceneObject& sceneObject = transform.sceneObject();
    if (!sceneObject.isActive()) return;
    std::vector<Renderer*> renderers;
    sceneObject.GetAll(renderers);
    for (auto* renderer : renderers) {
        if (!renderer->enabled() || Cast<ParticleSystem>(*renderer)) continue;
        if (hasBounds) bounds.Encapsulate(renderer->bounds());
        else bounds = renderer->bounds();
        hasBounds = true;
    }
    for (auto& child : sceneObject.children()) CalculateBoundsForSceneObject(child->transform(), hasBounds, bounds);
}

} // namespace Korvastel::Render
