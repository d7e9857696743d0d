#include "framework/core/scene/transform_utils.h"
#include "framework/core/maths/math_utils.h"
#include "framework/core/scene/scene_object_utils.h"

namespace Korvastel::Utils {

SceneObject& TransformUtils::ResetPR(SceneObject& object) {
    object.transform().setLocalPosition({});
    object.transform().setLocalRotation({});
    return object;
}
SceneObject& TransformUtils::ResetPR(SceneObject& object, SceneObject* parent) {
    object.SetParent(parent, Keep::Local);
    return ResetPR(object);
}
SceneObject& TransformUtils::ResetPRS(SceneObject& object) {
    object.transform().ResetPlacement();
    return object;
}
SceneObject& TransformUtils::ResetPRS(SceneObject& object, SceneObject* parent) {
    object.SetParent(parent, Keep::Nothing);
    return object;
}

bool TransformUtils::ChangePosition(SceneObject& object, Vector3 position) {
    if (Vector3Utils::Near(object.transform().position(), position)) return false;
    object.transform().setPosition(position);
    return true;
}
bool TransformUtils::ChangeAngles(SceneObject& object, Vector3 angles) {
    if (Vector3Utils::Near(object.transform().euler(), angles)) return false;
    object.transform().setEuler(angles);
    return true;
}

std::string TransformUtils::GetPath(const SceneObject& object, const SceneObject* root) {
    std::string path = '/' + object.name;
    if (&object == root) return path;
    for (auto* above = object.parent(); above && above != root; above = above->parent()) path = '/' + above->name + path;
    return path;
}

void TransformUtils::DestroyChildren(SceneObject& object, bool detach) {
    auto children = object.children();
    for (auto& child : children) ComponentUtils::DestroySceneObject(*child, detach);
}

} // namespace Korvastel::Utils
