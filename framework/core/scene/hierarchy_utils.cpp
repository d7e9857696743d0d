#include "framework/core/scene/hierarchy_utils.h"
#include "framework/core/pooling/list_pool.h"

namespace Korvastel::Utils {

void HierarchyUtils::SendHierarchyChange(SceneObject& object) {
    EngineCall open; // what a handler destroys stays readable
    auto handlers = Pooling::ListPoolUtils::Get<IHierarchyChangeHandler*>();
    object.GetAllBelow(*handlers, Search::All);
    for (auto* handler : *handlers)
        if (!handler->object().isDestroyed()) handler->OnHierarchyChanged();
}

} // namespace Korvastel::Utils
