#include "framework/core/common/engine_object_utils.h"

namespace Korvastel::Utils {

Component& EngineObjectUtils::Twin(const Component& source, const SceneObject& copy) {
    auto& originals = source.sceneObject().components();
    auto at = std::find_if(originals.begin(), originals.end(), [&](auto& component) { return component.get() == &source; });
    return *copy.components()[static_cast<size_t>(at - originals.begin())];
}

} // namespace Korvastel::Utils
